#include "engine/widgets/controls/ScrollView.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/scene/Roster.h"
#include "engine/widgets/Mask.h"
#include "engine/widgets/layout/Layout.h"

template class Registered<ScrollView>;

namespace {

constexpr float SPEED_KEPT_A_SECOND = .1f;
constexpr float SPRING_RATE = 16;  // the higher, the quicker a glide ends and an end springs back
constexpr float DRAG_SPEED_RATE = 20;
constexpr float PULL_GIVE = .55f;  // how much of the first pull beyond an end the content follows
constexpr float REST_SPEED = 10;
constexpr float REST_DISTANCE = .5f;

Roster<ScrollView> views;

// The exact step of a critically damped spring, which is calm at any frame time. It ends exactly on the goal.
void Spring(float& position, float& speed, float goal, float seconds) {
    const float distance = position - goal, push = speed + SPRING_RATE * distance;
    const float decay = std::exp(-SPRING_RATE * seconds);
    position = goal + (distance + push * seconds) * decay;
    speed = (speed - SPRING_RATE * push * seconds) * decay;
    if (std::abs(position - goal) > REST_DISTANCE || std::abs(speed) > REST_SPEED) return;
    position = goal;
    speed = 0;
}

// How far the content follows a pull beyond its end: never as far as the viewport is long.
float Stretched(float pull, float length) {
    return length > 0 ? pull * PULL_GIVE / (1 + std::abs(pull) * PULL_GIVE / length) : 0;
}

float PullFor(float stretch, float length) {
    return length > 0 ? stretch / PULL_GIVE / std::max(.1f, 1 - std::abs(stretch) / length) : 0;
}

}  // namespace

void ScrollView::Describe(Class<ScrollView>& table) {
    table.Field<&ScrollView::content>();
    table.Field<&ScrollView::horizontal>();
    table.Field<&ScrollView::vertical>();
    table.Field<&ScrollView::elastic>();
    table.Field<&ScrollView::inertia>();
    table.Field<&ScrollView::wheelStep>();
    table.Field<&ScrollView::horizontalBar>();
    table.Field<&ScrollView::verticalBar>();
    table.Field<&ScrollView::hideIdleBars>();
    table.Field<&ScrollView::onMoved>();
    table.Operation("ScrollToStart", &ScrollView::ScrollToStart);
}

Vec2 ScrollView::NormalizedPosition() {
    Layout::Apply(*object);
    return Viewport() ? CurrentNormalized() : Vec2{0, 1};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    if (!Viewport()) return;
    Layout::Apply(*object);
    StopMoving();
    PutAt(Limits().At({1 - Clamp01(position.x), 1 - Clamp01(position.y)}));
    Tell();
}

void ScrollView::CenterOn(const Object& element) {
    if (!Viewport()) return;
    Layout::Apply(*object);
    GlideTo(PositionCentering(element));
}

void ScrollView::StopMoving() {
    velocity = {};
    _goal.reset();
}

void ScrollView::OnDragPossible(const PointerEvent&) { StopMoving(); }

void ScrollView::OnDragBegin(const PointerEvent& event) {
    if (!Viewport()) return;
    StopMoving();
    _dragging = true;
    _lastPosition = content->AnchoredPosition();
    Vec2 pulled = Limits().ClosestPoint(_lastPosition);
    for (const int axis : {0, 1}) pulled[axis] += PullFor(_lastPosition[axis] - pulled[axis], Viewport()->Size()[axis]);
    _grip = pulled - event.LocalPressIn(*Viewport());
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (!_dragging || !Viewport()) return;
    const Vec2 pulled = event.LocalIn(*Viewport()) + _grip;
    Vec2 position = Limits().ClosestPoint(pulled);
    for (const int axis : {0, 1})
        if (elastic) position[axis] += Stretched(pulled[axis] - position[axis], Viewport()->Size()[axis]);
    PutAt(position);
}

void ScrollView::OnDragEnd(const PointerEvent&) {
    _dragging = false;
    if (!inertia) velocity = {};
}

void ScrollView::OnWheel(const PointerEvent& event) {
    if (_dragging || !Viewport()) return;
    const Vec2 notches = vertical ? event.wheel : Vec2{event.wheel.x - event.wheel.y, 0};
    GlideTo(Limits().ClosestPoint(_goal.value_or(content->AnchoredPosition()) - notches * wheelStep));
}

bool ScrollView::TakesPointerAt(Vec2 local) const { return object->LocalRect().Contains(local); }

void ScrollView::MoveAll() {
    views.ForEach([](ScrollView& view) {
        if (view.Viewport()) view.Move(Time::RealDelta());
        if (view.Viewport()) view.Tell();
    });
}

void ScrollView::OnCreated() {
    views.Join(this);
    if (!content) content = object->Child(0);
    if (Viewport() && !Viewport()->Get<Mask>()) Viewport()->Add<Mask>();
    if (horizontalBar) {
        horizontalBar->onChanged.Subscribe(this, [this](float value) {
            if (!_updatingBars) SetNormalizedX(value);
        });
    }
    if (verticalBar) {
        verticalBar->onChanged.Subscribe(this, [this](float value) {
            if (!_updatingBars) SetNormalizedY(value);
        });
    }
}

void ScrollView::OnDisabled() {
    _dragging = false;
    StopMoving();
}

void ScrollView::Move(float seconds) {
    if (seconds <= 0) return;
    if (_dragging) {
        const Vec2 step = content->AnchoredPosition() - std::exchange(_lastPosition, content->AnchoredPosition());
        velocity = Lerp(velocity, step / seconds, Clamp01(seconds * DRAG_SPEED_RATE));
    } else if (_goal) {
        Glide(seconds);
    } else {
        for (const int axis : {0, 1}) Coast(axis, seconds);
    }
}

// A content that is smaller than the viewport lies where its pivot says.
Rect ScrollView::Limits() const {
    const Vec2 corner = content->LocalPosition().XY() + content->LocalRect().min * content->Scale();
    const Vec2 flush = content->AnchoredPosition() + Viewport()->LocalRect().min - corner;
    Rect limits{flush - Overhang(), flush};
    for (const int axis : {0, 1})
        if (Overhang()[axis] < 0)
            limits.min[axis] = limits.max[axis] = flush[axis] - Overhang()[axis] * content->Pivot()[axis];
    return limits;
}

// By local placements alone, since a popup may still be at scale 0.
Vec2 ScrollView::PositionCentering(const Object& element) const {
    Vec2 middle = element.LocalRect().Center();
    for (const Object* part = &element; part && part != Viewport(); part = part->Parent())
        middle = Affine::Of(part->LocalPosition().XY(), part->Rotation(), part->Scale()) * middle;
    return Limits().ClosestPoint(content->AnchoredPosition() + Viewport()->LocalRect().Center() - middle);
}

void ScrollView::GlideTo(Vec2 position) { _goal = position; }

void ScrollView::PutAt(Vec2 position) {
    const Vec2 now = content->AnchoredPosition();
    content->SetAnchoredPosition({horizontal ? position.x : now.x, vertical ? position.y : now.y});
}

Vec2 ScrollView::Overhang() const { return content->Size() * content->Scale() - Viewport()->Size(); }

Vec2 ScrollView::CurrentNormalized() const {
    const Rect limits = Limits();
    Vec2 position{0, 1};
    for (const int axis : {0, 1})
        if (Overhang()[axis] > REST_DISTANCE)
            position[axis] = InverseLerp(limits.max[axis], limits.min[axis], content->AnchoredPosition()[axis]);
    return position;
}

void ScrollView::Glide(float seconds) {
    Vec2 position = content->AnchoredPosition();
    bool arrived = true;
    for (const int axis : {0, 1}) {
        if (!WantsDragAlong(axis)) continue;
        Spring(position[axis], velocity[axis], (*_goal)[axis], seconds);
        arrived &= position[axis] == (*_goal)[axis];
    }
    PutAt(position);
    if (arrived) StopMoving();
}

void ScrollView::Coast(int axis, float seconds) {
    float& speed = velocity[axis];
    if (!WantsDragAlong(axis)) {
        speed = 0;
        return;
    }
    Vec2 position = content->AnchoredPosition();
    const Rect limits = Limits();
    const float end = limits.ClosestPoint(position)[axis];
    if (elastic && std::abs(position[axis] - end) > REST_DISTANCE / 10) {
        Spring(position[axis], speed, end, seconds);
        return PutAt(position);
    }
    speed = !inertia || std::abs(speed) < REST_SPEED ? 0 : speed * std::pow(SPEED_KEPT_A_SECOND, seconds);
    position[axis] += speed * seconds;
    if (const float inside = limits.ClosestPoint(position)[axis]; !elastic && inside != position[axis]) {
        position[axis] = inside;
        speed = 0;
    }
    PutAt(position);
}

void ScrollView::Tell() {
    UpdateBar(horizontalBar, 0);
    UpdateBar(verticalBar, 1);
    if (!Viewport()) return;
    const Vec2 position = CurrentNormalized();
    if (std::exchange(_told, position).value_or(position) != position) onMoved.Raise(position);
}

void ScrollView::UpdateBar(ScrollBar* bar, int axis) {
    if (!bar || !Viewport()) return;
    const float length = Viewport()->Size()[axis], overhang = Overhang()[axis];
    bar->knobShare = overhang > 0 ? length / (length + overhang) : 1;
    if (hideIdleBars) bar->object->SetActive(overhang > REST_DISTANCE);
    _updatingBars = true;
    bar->Guard([&] { bar->SetValue(CurrentNormalized()[axis]); });
    _updatingBars = false;
}
