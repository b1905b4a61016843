/*
 * Taps the first flower that is marked active and whose collider is on; the others are passed over
 * until a later look.
 */
#include "minigames/kinds/search/MinigameChoose.h"

#include "engine/queries/Collider.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

// Picks whatever has opened.
const Puzzle<MinigameChoose> FLOWERS([](MinigameChoose& bed) {
    for (const HiddenDifference* flower : bed.differencesToHide)
        if (flower->isActive && flower->object->Get<Collider>()->IsActiveAndEnabled())
            return Finger::Tap(*flower->object);
});
