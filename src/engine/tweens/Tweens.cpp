#include "engine/tweens/Tweens.h"

#include <memory>
#include <optional>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/scene/Object.h"

namespace {

constexpr float PUNCH_SWINGS = 10.f / 3;

// What punches and shakes move.
struct Swung {
    Vec2 (Object::*get)() const;
    void (Object::*set)(Vec2);
};
constexpr Swung SCALE{&Object::Scale, &Object::SetScale};
constexpr Swung POSITION{&Object::AnchoredPosition, &Object::SetAnchoredPosition};

struct Tween;
using Apply = std::function<void(float progress)>;
using Begin = std::function<Apply(Tween&)>;

struct Tween {
    Ref<Object> owner;
    TweenKind kind;
    TweenOptions options;
    Begin begin;  // called when the delay is over
    Apply apply = {};
    double time = 0;
    bool over = false;
    const Swung* swung = nullptr;
    Vec2 rest = {};
};

// In order of start. Only a step takes any out, so that callbacks may start and stop what they like.
std::vector<std::unique_ptr<Tween>> tweens;

void Start(Object* owner, TweenKind kind, TweenOptions options, Begin begin) {
    if (owner) tweens.emplace_back(new Tween{owner, kind, std::move(options), std::move(begin)});
}

Tween* FindRunning(const Object* owner, auto matches) {
    for (const auto& tween : tweens)
        if (!tween->over && owner && tween->owner == owner && matches(*tween)) return tween.get();
    return nullptr;
}

void End(Tween& tween) {
    tween.over = true;
    if (tween.swung && tween.owner) (tween.owner.Get()->*tween.swung->set)(tween.rest);
}

void StopWhere(const Object* owner, auto matches) {
    while (Tween* tween = FindRunning(owner, matches)) End(*tween);
}

// `begin` answers what to do with an eased progress.
void StartEased(Object* object, TweenKind kind, TweenOptions options, auto begin) {
    Start(object, kind, std::move(options), [=](Tween& tween) -> Apply {
        if (kind != TweenKind::Value) StopWhere(object, [=](Tween& old) { return old.kind == kind && old.apply; });
        return [ease = tween.options.ease, apply = begin()](float progress) { apply(Eased(ease, progress)); };
    });
}

template <class V>
void StartTowards(Object* object, TweenKind kind, V (Object::*get)() const, void (Object::*set)(V), V to,
                  TweenOptions options) {
    StartEased(object, kind, std::move(options),
               [=] { return [=, from = (object->*get)()](float t) { (object->*set)(Lerp(from, to, t)); }; });
}

// `offset` answers the distance from rest at a progress.
void StartSwing(Object* object, TweenKind kind, const Swung* swung, TweenOptions options, auto offset) {
    Start(object, kind, std::move(options), [=](Tween& tween) -> Apply {
        const Tween* const other = FindRunning(object, [=](Tween& old) { return old.swung == swung; });
        tween.rest = other ? other->rest : (object->*swung->get)();
        tween.swung = swung;
        return [=, rest = tween.rest, offset = offset](float progress) mutable {
            (object->*swung->set)(rest + offset(progress));
        };
    });
}

float Punch(float progress) {
    return std::exp2(-10 * progress) * std::sin(progress * PUNCH_SWINGS * 2 * std::numbers::pi_v<float>);
}

// Every stretch takes the same time. Beyond its ends the path goes on as its mirror image.
Vec3 PointAlong(const std::vector<Vec3>& points, float t) {
    if (t == 1 || points.size() == 1) return points.back();
    const int last = static_cast<int>(points.size()) - 1;
    const int i = std::clamp(static_cast<int>(t * last), 0, last - 1);
    const float u = t * last - i;
    const Vec3 from = points[i], to = points[i + 1];
    const Vec3 leaving = i > 0 ? (to - points[i - 1]) / 2 : to - from;
    const Vec3 arriving = i + 1 < last ? (points[i + 2] - from) / 2 : to - from;
    return Lerp(from, to, u * u * (3 - 2 * u)) + (leaving * (1 - u) - arriving * u) * (u * (1 - u));
}

// The alpha of a component, kept in a number of its own or in a colour.
struct Opacity {
    float Get() const {
        const Value value = field.Get();
        return std::holds_alternative<Color>(value) ? std::get<Color>(value).a : std::get<double>(value);
    }
    void Set(float alpha) const {
        const Value value = field.Get();
        field.Set(std::holds_alternative<Color>(value) ? Value(std::get<Color>(value).WithAlpha(alpha)) : alpha);
    }

    Ref<Component> component;
    BoundField field;
    float from = 0;
};

template <class V>
std::vector<Opacity> OpacitiesOf(const Object& object, std::string_view name) {
    std::vector<Opacity> found;
    for (Component* component : object.Components()) {
        Opacity opacity{component, component->Data().Field(name)};
        if (!opacity.field || !std::holds_alternative<V>(opacity.field.Get())) continue;
        opacity.from = opacity.Get();
        found.push_back(opacity);
    }
    return found;
}

void Advance(Tween& tween) {
    const TweenOptions& options = tween.options;
    tween.time += options.realTime ? Time::RealDelta() : Time::Delta();
    const double elapsed = tween.time - options.delay;
    if (elapsed < -Time::TOLERANCE) return;
    if (!tween.apply) tween.apply = tween.begin(tween);

    if (options.seconds > 0 && options.repeat != Repeat::Once) {
        const double rounds = std::max(elapsed, 0.0) / options.seconds;
        return tween.apply(options.repeat == Repeat::Loop ? std::fmod(rounds, 1) : std::abs(std::remainder(rounds, 2)));
    }
    if (options.seconds > 0 && elapsed < options.seconds - Time::TOLERANCE)
        return tween.apply(Clamp01(elapsed / options.seconds));

    tween.apply(1);
    if (tween.over || !tween.owner) return;
    End(tween);
    if (options.onEnd) options.onEnd();
}

}  // namespace

void Tweens::Value(Object* owner, float from, float to, std::function<void(float)> onStep, TweenOptions options) {
    StartEased(owner, TweenKind::Value, std::move(options), [=] {
        return [=](float t) {
            if (onStep) onStep(Lerp(from, to, t));
        };
    });
}

void Tweens::Move(Object* object, Vec3 worldPosition, TweenOptions options) {
    StartTowards(object, TweenKind::Move, &Object::Position, &Object::SetPosition, worldPosition, std::move(options));
}

void Tweens::MoveLocal(Object* object, Vec3 localPosition, TweenOptions options) {
    StartTowards(object, TweenKind::Move, &Object::LocalPosition, &Object::SetLocalPosition, localPosition,
                 std::move(options));
}

void Tweens::MoveAlong(Object* object, std::vector<Vec3> localPoints, TweenOptions options) {
    if (object && localPoints.empty()) localPoints.push_back(object->LocalPosition());
    StartEased(object, TweenKind::Move, std::move(options),
               [=] { return [=](float t) { object->SetLocalPosition(PointAlong(localPoints, t)); }; });
}

void Tweens::Scale(Object* object, Vec2 scale, TweenOptions options) {
    StartTowards(object, TweenKind::Scale, &Object::Scale, &Object::SetScale, scale, std::move(options));
}

void Tweens::Fade(Object* object, float alpha, TweenOptions options) {
    StartEased(object, TweenKind::Fade, std::move(options), [=] {
        auto opacities = OpacitiesOf<double>(*object, "alpha");
        if (opacities.empty()) opacities = OpacitiesOf<Color>(*object, "color");
        return [=](float t) {
            for (const Opacity& opacity : opacities)
                if (opacity.component) opacity.Set(Clamp01(Lerp(opacity.from, alpha, t)));
        };
    });
}

void Tweens::PunchScale(Object* object, Vec2 amount, TweenOptions options) {
    StartSwing(object, TweenKind::PunchScale, &SCALE, std::move(options), [=](float t) { return amount * Punch(t); });
}

void Tweens::PunchPosition(Object* object, Vec2 worldAmount, TweenOptions options) {
    StartSwing(object, TweenKind::PunchPosition, &POSITION, std::move(options), [=](float t) {
        const Affine toLocal = object->Parent() ? object->Parent()->WorldMatrix().Inverse() : Affine{};
        return toLocal.Direction(worldAmount) * Punch(t);
    });
}

void Tweens::Shake(Object* object, Vec2 localAmount, float interval, TweenOptions options) {
    auto jitter = [=, offset = Vec2{}, due = 0.0](float t) mutable {
        if (Time::Delta() == 0 || Time::Now() < due - Time::TOLERANCE) return offset;
        due = Time::Now() + interval;
        return offset = localAmount * Vec2{Random::Range(-1, 1), Random::Range(-1, 1)} * (1 - t);
    };
    StartSwing(object, TweenKind::Shake, &POSITION, std::move(options), jitter);
}

void Tweens::Stop(const Object* object) {
    StopWhere(object, [](Tween&) { return true; });
}

void Tweens::Stop(const Object* object, TweenKind kind) {
    StopWhere(object, [=](Tween& tween) { return tween.kind == kind; });
}

void Tweens::Stop(const Object* object, std::string_view name) {
    StopWhere(object, [=](Tween& tween) { return tween.options.name == name; });
}

bool Tweens::IsRunning(const Object* object, TweenKind kind) {
    return FindRunning(object, [=](Tween& tween) { return tween.kind == kind; });
}

bool Tweens::IsRunning(const Object* object, std::string_view name) {
    return FindRunning(object, [=](Tween& tween) { return tween.options.name == name; });
}

// A critically damped spring that starts from rest; the polynomial stands for the exponential.
Vec3 Tweens::DampedStep(Vec3 from, Vec3 target, float seconds) {
    const float x = 2 * Time::Delta() / std::max(.05f * seconds, 1e-4f);
    return target + (from - target) * ((1 + x) / (1 + x + .48f * x * x + .235f * x * x * x));
}

void Tweens::Step() {
    // One that a callback starts has its first step in the next frame.
    for (size_t i = 0, count = tweens.size(); i < count; ++i) {
        Tween& tween = *tweens[i];
        Object* const owner = tween.owner;
        if (tween.over || !owner || !owner->IsActiveInHierarchy()) continue;
        try {
            Advance(tween);
        } catch (...) {
            End(tween);
            Log::Exception(Concat("a tween of ", owner->Path()));
        }
    }
    std::erase_if(tweens, [](const auto& tween) { return tween->over || !tween->owner; });
}

void Tweens::Reset() { tweens.clear(); }
