/*
 * Shoots the berry in the gun at a cone on the turning wheel. ConeFor rates the cones by what they
 * hold, and the shot is aimed at where the chosen one will be when the bullet arrives. Without a
 * berry in the gun the look makes no gesture.
 */
#include "minigames/kinds/aim/MinigameAim.h"

#include <set>

#include "minigames/kinds/aim/GunScript.h"
#include "minigames/kinds/aim/ObjCell.h"
#include "minigames/kinds/aim/ObjectClockWiseRotator.h"
#include "minigames/kinds/aim/ObjectHolder.h"
#include "minigames/kinds/aim/ObjectToCreate.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

// Used both as the time of the hold and in the lead, which have to agree.
constexpr float AIMING = .25f;  // seconds

// A cone that lacks this berry, the fullest first; or else the emptiest, where it does the least harm.
const ObjectHolder* ConeFor(const Asset<Sprite>& berry, const MinigameAim& game) {
    const auto worth = [&](const ObjectHolder* cone) {
        const ObjectHolder::Pictures& held = cone->Contents();
        const std::set<Asset<Sprite>> kinds(held.begin(), held.end());
        const bool isSpoilt = kinds.size() < held.size();
        const int caught = static_cast<int>(held.size());
        // A cone with two of a kind is spoilt. A clean cone of three without the berry is worth 3,
        // a spoilt one of four 4 - 10 = -6, and a clean one of two that has the berry already -20
        // - 2 = -22, so spoiling a clean cone comes last.
        return kinds.contains(berry) || isSpoilt ? (isSpoilt ? caught - 10 : -20 - caught) : caught;
    };
    return *std::ranges::max_element(game.slotsHolders, {}, worth);
}

}  // namespace

const Puzzle<MinigameAim> BERRY_WHEEL([](MinigameAim& game) {
    const Asset<Sprite> berry = game.gunScript->bulletCell->GetItemSprite();
    if (!berry) return;
    const ObjectHolder* const cone = ConeFor(berry, game);
    const Vec2 hub = game.gunScript->object->Position().XY(), now = cone->object->Position().XY() - hub;
    const float flight = now.Length() / game.speedOfBullets;
    // The wheel turns on during the hold and the flight: with .5 seconds of flight the lead is .75
    // seconds of turning.
    const float turn = game.baseCircle->toRotate * (AIMING + flight);
    Finger::Hold(Finger::PlaceInFrame(hub + Affine::Of({}, turn, {1, 1}).Direction(now)), AIMING);
});
