/*
 * Carries a picture along an arched path in its parent's space and destroys it at the goal. The
 * settings and sprites have to be in place before `Fly`, which stores the ends of the path.
 * `OnAppearAnimationFinish` then starts two tweens of equal length, one for the position and one
 * for scale and transparency. The end of the second leads to `Arrive`, whose flag also stops the
 * cycling of frames.
 */
#include "presentation/feedback/FlyingObject.h"

#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Image.h"

template class Registered<FlyingObject>;

// Only `axis` is arched; the other coordinate advances in even quarters. From 0 to 100 with an
// offset of 50 the peak is 150, and the points are 0, 112.5, 150, 137.5 and 100. A limit of 120
// would lower the peak to 120.
std::array<Vec2, 5> FlightPath(Vec2 from, Vec2 to, int axis, float peakOffset, float limit) {
    const float peak = std::min(std::max(from[axis], to[axis]) + peakOffset, limit);
    std::array<Vec2, 5> path{from, Lerp(from, to, .25f), Lerp(from, to, .5f), Lerp(from, to, .75f), to};
    path[1][axis] = Lerp(from[axis], peak, .75f);
    path[2][axis] = peak;
    path[3][axis] = Lerp(to[axis], peak, .75f);
    return path;
}

void FlyingObject::Describe(Class<FlyingObject>& table) {
    table.Field<&FlyingObject::image>();
    table.Field<&FlyingObject::flyingTime>();
    table.Operation("OnAppearAnimationFinish", &FlyingObject::OnAppearAnimationFinish);
}

void FlyingObject::SetSprites(std::vector<Asset<Sprite>> frames, bool scaleImage) {
    _frames = std::move(frames);
    _scaleImage = scaleImage;
    if (!_frames.empty()) ShowFrame(0);
    if (_frames.size() > 1) StartRoutine(CycleFrames());
}

void FlyingObject::ShowFrame(size_t index) {
    if (!image) return;
    image->sprite = _frames[index];
    image->SetEnabled(image->sprite != nullptr);
    if (_scaleImage && image->sprite) image->SetNativeSize();
}

Routine FlyingObject::CycleFrames() {
    // Starts at 1 because `SetSprites` has already shown frame 0.
    for (size_t index = 1;; ++index) {
        co_await Seconds(itemLoopTime / _frames.size());
        if (targetReached) co_return;
        ShowFrame(index % _frames.size());
    }
}

void FlyingObject::Fly(Vec2 from, Vec2 to, std::function<void()> onArrival, bool peakInX) {
    _beginPos = from;
    _endPos = to;
    _onArrival = std::move(onArrival);
    _peakInX = peakInX;
    object->SetLocalPosition({from, 0});
    // With an animator the flight waits until the operation of this name is called.
    if (!object->Get<Animator>()) OnAppearAnimationFinish();
}

void FlyingObject::OnAppearAnimationFinish() {
    const int axis = _peakInX ? 0 : 1;
    // Reckons with the picture at its largest, so that it stays inside the parent's edge at the
    // peak: a size of 100, a scale of 2 and an edge at 540 give a limit of 440.
    const float extent = image ? image->object->Size()[axis] * (scale ? itemMaxScale : 1) : 0;
    const float limit = object->Parent()->LocalRect().max[axis] - extent / 2;
    std::vector<Vec3> path;
    for (const Vec2 point : FlightPath(_beginPos, _endPos, axis, peakOffset, limit)) path.emplace_back(point, 0);

    TweenOptions flight{.seconds = flyingTime, .ease = Ease::Linear, .realTime = true};
    Tweens::MoveAlong(object, std::move(path), flight);
    // Added only after the first tween has been started, so that one of the two, not both, starts
    // `Arrive`.
    flight.onEnd = [this] { StartRoutine(Arrive()); };
    Tweens::Value(
        object, 0, 1, [this](float fraction) { ShowProgress(fraction); }, flight);
    // Applies the starting scale and transparency at once, without waiting for the tween's first
    // step.
    ShowProgress(0);
}

void FlyingObject::ShowProgress(float fraction) {
    if (!image) return;
    // Grows from 0 to the full scale at half way and shrinks back; at a quarter it is half of
    // `itemMaxScale`.
    if (scale) image->object->SetScale(Vec2{1, 1} * itemMaxScale * (1 - std::abs(2 * fraction - 1)));
    // `fadeTime` is a share of the flight, not seconds: with 0.2 a fade-in is complete at 0.2, and
    // a fade-out begins at 0.8.
    if (fade != FadeType::None)
        image->color.a = Clamp01((fade == FadeType::FadeIn ? fraction : 1 - fraction) / fadeTime);
}

// It is drawn once more at its goal, so that there is no gap before whatever takes its place.
Routine FlyingObject::Arrive() {
    targetReached = true;
    if (_onArrival) Guard(_onArrival);
    co_await NextFrame();
    object->Destroy();
}
