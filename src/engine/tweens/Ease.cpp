#include "engine/tweens/Ease.h"

#include "engine/base/Math.h"

namespace {

using Easing = float (*)(float);

constexpr float OVERSHOOT = 1.70158f;  // by a tenth of the way

float Quad(float t) { return t * t; }
float Quart(float t) { return Quad(t * t); }
float Back(float t) { return t * t * ((OVERSHOOT + 1) * t - OVERSHOOT); }

template <Easing IN>
float Out(float t) {
    return 1 - IN(1 - t);
}

constexpr std::pair<Ease, Easing> EASINGS[] = {
    {Ease::Linear, [](float t) { return t; }},
    {Ease::InQuad, Quad},
    {Ease::OutQuad, Out<Quad>},
    {Ease::InOutQuad, [](float t) { return t < .5f ? 2 * Quad(t) : 1 - 2 * Quad(1 - t); }},
    {Ease::InQuart, Quart},
    {Ease::OutQuart, Out<Quart>},
    {Ease::InOutSine, [](float t) { return (1 - std::cos(t * std::numbers::pi_v<float>)) / 2; }},
    {Ease::OutExpo, [](float t) { return 1 - std::exp2(-10 * t); }},
    {Ease::InBack, Back},
    {Ease::OutBack, Out<Back>},
    {Ease::Step, [](float) { return 0.f; }},
    {Ease::Smooth, [](float t) { return t * t * (3 - 2 * t); }},
};

}  // namespace

float Eased(Ease ease, float progress) {
    if (progress <= 0 || progress >= 1) return Clamp01(progress);
    return std::ranges::find(EASINGS, ease, &std::pair<Ease, Easing>::first)->second(progress);
}
