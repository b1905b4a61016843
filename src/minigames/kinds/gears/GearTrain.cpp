/*
 * Works out from circles alone which way each wheel turns when the first is driven. Mesh decides
 * whether a turn is passed on, and Drive spreads it from neighbour to neighbour, each against its
 * driver. Collide is not part of that: it tells whether two wheels are too close to be mounted
 * side by side.
 */
#include "minigames/kinds/gears/GearTrain.h"

#include <deque>

namespace {

float Distance(const Cog& one, const Cog& other) { return (one.center - other.center).Length(); }

RotationState Against(RotationState turn) {
    return turn == RotationState::RightRotation ? RotationState::LeftRotation : RotationState::RightRotation;
}

}  // namespace

bool Mesh(const Cog& one, const Cog& other) { return Distance(one, other) <= one.outline + other.outline; }

bool Collide(const Cog& one, const Cog& other) {
    // With outline 1 and body 0.8 for both, they collide below a distance of 1.8 and mesh up to 2,
    // so they work together from 1.8 to 2.
    return Distance(one, other) < std::max(one.outline + other.body, one.body + other.outline);
}

GearTrain GearTrain::Drive(const std::vector<Cog>& cogs) {
    GearTrain train{std::vector(cogs.size(), RotationState::NotRotating)};
    if (cogs.empty()) return train;
    train.turns[0] = RotationState::RightRotation;
    std::deque<size_t> driving{0};
    for (; !driving.empty(); driving.pop_front()) {
        const size_t driver = driving.front();
        for (size_t next = 0; next < cogs.size(); ++next) {
            if (next == driver || !Mesh(cogs[driver], cogs[next])) continue;
            // A cog is queued when it gets its turn, and so only once, which ends the loop even
            // when cogs form a ring. Those that are not reached stay NotRotating.
            if (train.turns[next] == RotationState::NotRotating) {
                train.turns[next] = Against(train.turns[driver]);
                driving.push_back(next);
            }
            // A cog that has just been given its turn cannot match here; one reached earlier by
            // another way can. Of three that all mesh, the first turns right and gives both others
            // left, and these two then jam. The search goes on, so that the turns are complete
            // even then.
            train.jams |= train.turns[next] == train.turns[driver];
        }
    }
    return train;
}
