/*
 * Turns an object's stored placement, which is relative to its parent's rectangle, into local and
 * world values and back. Setters write through Change, which marks the object and everything below
 * it stale if the value differs. Nothing is computed until a getter asks Solved, which solves the
 * ancestors first and keeps the result.
 */
#include "engine/scene/Object.h"

namespace {

constexpr Vec2 ONE{1, 1};

// Below a scale of 0 no local scale brings the wanted one back, so the fallback stands in.
float Ratio(float wanted, float given, float fallback) { return given != 0 ? wanted / given : fallback; }

}  // namespace

Vec3 Object::LocalPosition() const { return _place.position + Vec3(AnchorPoint(), 0); }
void Object::SetLocalPosition(Vec3 position) { Change(_place.position, position - Vec3(AnchorPoint(), 0)); }
void Object::SetRotation(float degrees) { Change(_place.rotation, WrapDegrees(degrees)); }
void Object::SetScale(Vec2 scale) { Change(_place.scale, scale); }

Vec3 Object::Position() const { return {Solved().world.origin, Solved().depth}; }
void Object::SetPosition(Vec3 position) { SetLocalPosition(_parent ? _parent->ToLocal(position) : position); }

float Object::WorldRotation() const {
    if (!_parent) return _place.rotation;
    // A mirrored parent reverses its child's turn: 20 degrees below a mirrored parent at 30 give
    // 10, not 50.
    const bool mirrored = _parent->WorldMatrix().Determinant() < 0;
    return WrapDegrees(_parent->WorldRotation() + (mirrored ? -_place.rotation : _place.rotation));
}

Vec2 Object::WorldScale() const { return _parent ? _parent->WorldScale() * _place.scale : _place.scale; }
Vec3 Object::ToWorld(Vec3 local) const { return {WorldMatrix() * local.XY(), Solved().depth + local.z}; }
Vec3 Object::ToLocal(Vec3 world) const { return {WorldMatrix().Inverse() * world.XY(), world.z - Solved().depth}; }

void Object::SetParentKeepingWorld(Object* parent) {
    // Read before Attach, since all four depend on the old parent.
    const Vec3 position = Position();
    const Vec2 scale = WorldScale(), size = Size();
    const float rotation = WorldRotation();
    // SetParent settles these cases: it does nothing, destroys this object or throws.
    if (IsDestroyed() || (parent && (parent->IsDestroyed() || parent->IsWithin(this)))) return SetParent(parent);
    Attach(parent, parent ? parent->_scene : _scene);
    const Vec2 outer = parent ? parent->WorldScale() : ONE;
    const float turn = rotation - (parent ? parent->WorldRotation() : 0);
    SetScale({Ratio(scale.x, outer.x, _place.scale.x), Ratio(scale.y, outer.y, _place.scale.y)});
    // Inverts WorldRotation: to stay at 10 below a mirrored parent at 30, the turn is -20 and the
    // rotation becomes 20.
    SetRotation(outer.x * outer.y < 0 ? -turn : turn);
    SetSize(size);
    SetPosition(position);
    // Comes last, so that components called from here find the final placement.
    RefreshActive();
}

void Object::SetAnchors(Rect anchors) { Change(_place.anchors, anchors); }
void Object::SetPivot(Vec2 pivot) { Change(_place.pivot, pivot); }
void Object::SetAnchoredPosition(Vec2 position) { Change(_place.position, Vec3(position, _place.position.z)); }
void Object::SetSizeDelta(Vec2 delta) { Change(_place.sizeDelta, delta); }

// Anchored at (10, 0) with a size delta of (100, 20) and a centred pivot, the corners are (-40,
// -10) and (60, 10). SetOffsets goes the other way.
Rect Object::Offsets() const {
    const Vec2 lowerLeft = AnchoredPosition() - _place.sizeDelta * _place.pivot;
    return {lowerLeft, lowerLeft + _place.sizeDelta};
}

void Object::SetOffsets(Rect offsets) {
    SetSizeDelta(offsets.Size());
    SetAnchoredPosition(offsets.At(_place.pivot));
}

// With anchors spanning a parent 200 wide, a width of 150 is stored as a delta of -50.
void Object::SetSize(Vec2 size) { SetSizeDelta(size - AnchorSpan()); }
void Object::SetWidth(float width) { SetSizeDelta({width - AnchorSpan().x, _place.sizeDelta.y}); }
void Object::SetHeight(float height) { SetSizeDelta({_place.sizeDelta.x, height - AnchorSpan().y}); }

Rect Object::LocalRect() const { return {-Size() * _place.pivot, Size() * (ONE - _place.pivot)}; }
Rect Object::WorldBounds() const { return WorldMatrix().Bounds(LocalRect()); }

std::array<Vec3, 4> Object::WorldCorners() const {
    const auto corner = [&](float x, float y) { return ToWorld({LocalRect().At({x, y}), 0}); };
    return {corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)};
}

void Object::ClearMoved() {
    Solved();  // a stale object is not told of further changes
    _moved = false;
}

// Asks the parent for its solution, so a solved object has solved ancestors. Invalidate relies on
// this when it stops at a stale object.
const Object::Solution& Object::Solve() const {
    const Vec3 local = LocalPosition();
    _solution = {Affine::Of(local.XY(), _place.rotation, _place.scale), local.z, AnchorSpan() + _place.sizeDelta};
    if (_parent) {
        _solution.world = _parent->Solved().world * _solution.world;
        _solution.depth += _parent->Solved().depth;
    }
    _stale = false;
    return _solution;
}

// Measured from the parent's pivot: in a parent of 100 by 50 with a centred pivot, anchors at (1,
// 1) give (50, 25).
Vec2 Object::AnchorPoint() const { return _parent ? _parent->LocalRect().At(_place.anchors.At(_place.pivot)) : Vec2{}; }
Vec2 Object::AnchorSpan() const { return _parent ? _parent->Size() * _place.anchors.Size() : Vec2{}; }

// Everything below a stale object is stale, so the walk can end there.
void Object::Invalidate() {
    if (std::exchange(_stale, true)) return;
    _moved = true;
    for (Object* child : _children) child->Invalidate();
}
