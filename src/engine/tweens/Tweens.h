#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/tweens/Ease.h"

class Object;

enum class TweenKind { Value, Move, Scale, Fade, PunchScale, PunchPosition, Shake };
enum class Repeat { Once, Loop, PingPong };

struct TweenOptions {
    float seconds = 1;  // 0 or less: it ends at the next step, never inside the starting call
    float delay = 0;
    Ease ease = Ease::OutExpo;  // punches and shakes have a course of their own
    Repeat repeat = Repeat::Once;
    bool realTime = false;
    std::string name = {};
    std::function<void()> onEnd = {};  // after the exact end value; one that repeats or is stopped never calls it
};

// Changes over time: `Tweens::Scale(panel, {1, 1}, {.seconds = .4f, .ease = Ease::OutBack})`.
// A tween belongs to its object: it waits while that is inactive, and ends with it.
namespace Tweens {

// Any number of these run side by side.
void Value(Object* owner, float from, float to, std::function<void(float)> onStep, TweenOptions options = {});

// These start from what they find when their delay is over, and then stop the object's older tween of the same kind.
void Move(Object* object, Vec3 worldPosition, TweenOptions options = {});
void MoveLocal(Object* object, Vec3 localPosition, TweenOptions options = {});
void MoveAlong(Object* object, std::vector<Vec3> localPoints, TweenOptions options = {});  // a curve through them all
void Scale(Object* object, Vec2 scale, TweenOptions options = {});
void Fade(Object* object, float alpha, TweenOptions options = {});  // its components' "alpha", else their "color"

// These swing around the value at rest, and return to it when they end or are stopped, however many overlap.
void PunchScale(Object* object, Vec2 amount, TweenOptions options = {});
void PunchPosition(Object* object, Vec2 worldAmount, TweenOptions options = {});
// Jumps to a new random offset whenever `interval` seconds of game time have passed; it dies down in each round.
void Shake(Object* object, Vec2 localAmount, float interval, TweenOptions options = {});

// Silent, and allowed from inside a callback.
void Stop(const Object* object);
void Stop(const Object* object, TweenKind kind);
void Stop(const Object* object, std::string_view name);

bool IsRunning(const Object* object, TweenKind kind);
bool IsRunning(const Object* object, std::string_view name);

// Where this frame's game time takes a point that glides after a moving target and is there in about `seconds`.
Vec3 DampedStep(Vec3 from, Vec3 target, float seconds);

// For the frame loop.
void Step();
void Reset();

}  // namespace Tweens
