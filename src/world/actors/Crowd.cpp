#include "world/actors/Crowd.h"

#include "engine/base/Time.h"
#include "engine/skeletons/SkeletonRenderer.h"
#include "world/actors/Actor.h"
#include "world/paths/Movement.h"

namespace {

constexpr float ROOM = .65f;         // units between two who pass each other
constexpr float MEETING = .9f;       // units ahead or behind, from which on they step aside
constexpr float SIDESTEP_SPEED = 2;  // units a second
constexpr float SAME_LANE = .05f;    // units

struct Walker {
    SkeletonRenderer* figure;
    Vec2 at;
    Vec2 heading;  // of length 1; none while it stands
};

// Across the way of `walker`: up for who goes left or right, and right for who goes up or down.
Vec2 Aside(const std::vector<Walker>& walkers, const Walker& walker) {
    const Vec2 across{std::abs(walker.heading.y), std::abs(walker.heading.x)};
    float aside = 0;
    for (const Walker& other : walkers) {
        if (&other == &walker) continue;
        const Vec2 offset = walker.at - other.at;
        const float between = Dot(offset, across);
        const float nearness = Clamp01(2 - 2 * std::abs(Dot(offset, walker.heading)) / MEETING);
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
        if (actor->IsSitting()) {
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
