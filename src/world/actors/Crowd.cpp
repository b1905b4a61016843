#include "world/actors/Crowd.h"

#include "engine/base/Time.h"
#include "engine/skeletons/SkeletonRenderer.h"
#include "world/actors/Actor.h"
#include "world/paths/Movement.h"

namespace {

// In units
constexpr float ROOM = .8f;           // between two who pass each other: a body's width, or a head's height
constexpr float NEAR = .9f, FAR = 2;  // ahead or behind, from which on somebody steps aside
constexpr float SAME_LANE = .05f;
constexpr float SIDESTEP_SPEED = 3;  // a second

struct Walker {
    SkeletonRenderer* figure;
    Vec2 at;
    Vec2 heading;  // of length 1; none while it stands
};

// Up or down for who walks sideways, and sideways for who walks up or down.
Vec2 Aside(const std::vector<Walker>& walkers, const Walker& walker) {
    if (walker.heading == Vec2{}) return {};
    const bool sideways = IsHorizontal(DirOf(walker.heading.x, walker.heading.y));
    const Vec2 across = sideways ? Vec2{0, 1} : Vec2{1, 0};
    float aside = 0;
    for (const Walker& other : walkers) {
        if (&other == &walker) continue;
        const Vec2 offset = walker.at - other.at;
        const float between = Dot(offset, across);
        const bool comesTowards = Dot(walker.heading, other.heading) < 0;
        const float reach = comesTowards || !sideways ? FAR : NEAR;  // up and down, a body hides what is behind it
        const float nearness = Clamp01(2 - 2 * std::abs(Dot(offset, walker.heading)) / reach);
        const float missing = std::max(ROOM - std::abs(between), 0.f) * nearness;
        const bool isFirst = std::abs(between) > SAME_LANE ? between > 0 : &walker < &other;
        const float share = other.heading == Vec2{} ? 1 : .5f;
        aside += (isFirst ? share : -share) * missing;
    }
    return across * std::clamp(aside, -ROOM, ROOM);
}

}  // namespace

void Crowd::KeepApart(const std::vector<Ref<Actor>>& actors) {
    std::vector<Walker> walkers;
    for (const Actor* actor : actors) {
        auto* const figure = actor ? actor->object->Get<SkeletonRenderer>() : nullptr;
        const auto* const movement = actor ? actor->object->Get<Movement>() : nullptr;
        if (!figure || !movement) continue;
        if (actor->IsSitting() || !movement->attachedTransforms.empty()) {  // what is carried would stay behind
            figure->shift = {};
        } else {
            walkers.push_back({figure, actor->object->Position().XY(), movement->Heading()});
        }
    }
    for (const Walker& walker : walkers) {
        const Vec2 missing = Aside(walkers, walker) - walker.figure->shift;
        const float step = SIDESTEP_SPEED * Time::Delta();
        walker.figure->shift += missing.Length() > step ? missing.Normalized() * step : missing;
    }
}
