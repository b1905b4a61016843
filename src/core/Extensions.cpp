/*
 * Implements shared helpers for vectors, interface rectangles, scroll views, reward flights and
 * silent changes to controls. The scrolling helpers build on one another: bounds are brought into
 * the viewport's space, a distance there becomes a share of the content's overhang, and that share
 * corrects the current position. Two functions are routines that go on over later frames, while
 * the others finish within the call.
 */
#include "core/Extensions.h"

#include "core/C.h"
#include "core/M.h"
#include "engine/graphics/Camera.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/controls/Slider.h"
#include "engine/widgets/controls/TextInput.h"
#include "engine/widgets/controls/Toggle.h"
#include "presentation/feedback/FlyingCanvas.h"
#include "ui/UIManager.h"

namespace Extensions {

namespace {

constexpr int X = 0, Y = 1;

// Placements are sums of floats: a content that is meant to fit may miss its viewport by this much.
constexpr float FITTING_TOLERANCE = .01f;

// Changes one of the four edges: `corner` picks min or max, `axis` picks x or y. The offsets are
// read and written back whole, so the other three keep their values.
void SetOffset(Object& rectangle, Vec2 Rect::*corner, int axis, float offset) {
    Rect offsets = rectangle.Offsets();
    (offsets.*corner)[axis] = offset;
    rectangle.SetOffsets(offsets);
}

const Object& ViewportOf(const ScrollView& view) { return view.Viewport() ? *view.Viewport() : *view.object; }

// The distance is subtracted because a higher position moves the content towards lower
// coordinates. With an overhang of 200 and a target 50 to the right of the middle, `way` is -50,
// its share -0.25, and the position rises by 0.25. Clamping stops at the content's ends, so a
// target near an edge may stay off the middle.
float PositionCentering(ScrollView& view, const Object& target, int axis) {
    const float position = view.NormalizedPosition()[axis];  // lays the content out before it is measured
    const Object& viewport = ViewportOf(view);
    const Vec2 way = viewport.LocalRect().Center() - TransformBoundsTo(&target, viewport).Center();
    return Clamp01(position - NormalizeScrollDistance(view, axis, way[axis]));
}

}  // namespace

Vec2 Rotate(Vec2 vector, float degrees) { return RotateRadians(vector, degrees * DegToRad); }

Vec2 RotateRadians(Vec2 vector, float radians) {
    // The second term is the vector turned by a quarter: (1, 0) at 90 degrees has cosine 0 and
    // sine 1, and becomes (0, 1).
    return vector * std::cos(radians) + Vec2{-vector.y, vector.x} * std::sin(radians);
}

std::vector<Vec2> toVector2Array(std::span<const Vec3> points) {
    // Sized beforehand, since `transform` writes over existing elements and doesn't append.
    std::vector<Vec2> flat(points.size());
    std::ranges::transform(points, flat.begin(), getV3fromV2);
    return flat;
}

std::array<Vec2, 4> GetCorners(Rect box) { return {box.max, {box.min.x, box.max.y}, {box.max.x, box.min.y}, box.min}; }

Vec2 WorldToCanvasCoords(const Camera* camera, Vec3 world) {
    const Ref<const Camera> seer = camera ? camera : Camera::Main();
    const Vec2 half = seer->PixelSize() / 2;
    // Rounding down keeps the middle on a whole pixel: a picture 1125 pixels wide has its middle
    // at 562, not 562.5.
    return seer->WorldToScreen(world.XY()) - Vec2{std::floor(half.x), std::floor(half.y)};
}

void MatchOther(Object& rectangle, const Object& other) {
    rectangle.SetPivot(other.Pivot());
    rectangle.SetSize(other.Size());
    rectangle.SetScale(other.Scale());
    rectangle.SetPosition(other.Position());  // last, since the pivot moves a rectangle with stretching anchors
}

void SetLeft(Object& rectangle, float distance) { SetOffset(rectangle, &Rect::min, X, distance); }
// Offsets at the max corner grow outwards, so an inward distance of 10 is stored as -10. `SetTop`
// negates for the same reason.
void SetRight(Object& rectangle, float distance) { SetOffset(rectangle, &Rect::max, X, -distance); }
void SetTop(Object& rectangle, float distance) { SetOffset(rectangle, &Rect::max, Y, -distance); }
void SetBottom(Object& rectangle, float distance) { SetOffset(rectangle, &Rect::min, Y, distance); }

Rect TransformBoundsTo(const Object* source, const Object& target) {
    // Read from the right: the source's local rectangle goes out to world space, then into the
    // target's local space.
    return source ? (target.WorldMatrix().Inverse() * source->WorldMatrix()).Bounds(source->LocalRect()) : Rect{};
}

int CountCornersVisibleFrom(const Object& rectangle, const Camera& camera) {
    return static_cast<int>(std::ranges::count(C::GetCornersVisibility(rectangle, camera, nullptr), true));
}

bool IsFullyVisibleFrom(const Object& rectangle, const Camera& camera) {
    return C::IsFullyVisibleFrom(rectangle, camera, nullptr);
}

bool IsVisibleFrom(const Object& rectangle, const Camera& camera) {
    return C::IsVisibleFrom(rectangle, camera, nullptr);
}

// The overhang keeps its sign. Content of 300 in a viewport of 100 overhangs by 200, so a distance
// of 50 gives 0.25; content of 80 overhangs by -20, and a distance of 5 gives -0.25. Close to zero
// the division would blow up a rounding error into a huge share, hence the tolerance.
float NormalizeScrollDistance(const ScrollView& view, int axis, float distance) {
    const Object& viewport = ViewportOf(view);
    const float overhang = (TransformBoundsTo(view.content, viewport).Size() - viewport.Size())[axis];
    return std::abs(overhang) < FITTING_TOLERANCE ? 0 : distance / overhang;
}

float ScrollToVerticalCeneter(ScrollView& view, const Object& target) { return PositionCentering(view, target, Y); }
float ScrollToHorizontalCeneter(ScrollView& view, const Object& target) { return PositionCentering(view, target, X); }

Routine ScrollToNormalizedPositionHorizontal(Ref<ScrollView> view, float position) {
    view->SetNormalizedX(position);
    co_await NextFrame();
    co_await NextFrame();
    // The view may have been destroyed during the two frames, so it is tested again before use.
    if (view && view->NormalizedPosition().x != position) view->SetNormalizedX(position);
}

// The parameters are taken by value because the routine goes on after the call has returned. It
// waits for its own pauses and not for landings: three rewards 0.2 seconds apart start at about 0,
// 0.2 and 0.4, and the routine ends at about 0.6 even if some are still flying. With a count of 0
// nothing flies and `onArrival` is not run.
Routine PlayRewardAnimation(Ref<Object> flyingTemplate, int rewardsCount, float secondsBetween, Vec3 from, Vec3 to,
                            std::function<void()> onArrival, Asset<Sprite> sprite, bool scaleImage,
                            FlyingObject::FadeType fade) {
    const FlyingCanvas::Flight flight{.type = FlyingCanvas::FlyingObjectType::Star,
                                      .from = from,
                                      .to = to,
                                      .sprite = sprite,
                                      .onArrival = onArrival,
                                      .fade = fade,
                                      .peakInX = true,
                                      .scaleImage = scaleImage};
    for (int i = 0; i < rewardsCount; ++i) {
        M::UI()->flyingCanvasOnTop->FlyItem(*flyingTemplate, flight);
        co_await RealSeconds(secondsBetween);  // a lost level stands still behind its shop
    }
}

void SetValue(Slider& slider, float value) { slider.SetValueSilently(value); }
void SetValue(Toggle& toggle, bool on) { toggle.SetOnSilently(on); }
void SetValue(TextInput& input, std::string text) { input.SetTextSilently(std::move(text)); }

void Show(FadeGroup& group) { group.Show(); }
void Hide(FadeGroup& group) { group.Hide(); }

}  // namespace Extensions
