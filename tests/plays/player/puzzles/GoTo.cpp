#include "core/M.h"
#include "level/LevelManager.h"
#include "minigames/MinigameElementButton.h"
#include "minigames/kinds/MinigameGoTo.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"
#include "plays/player/Thumbs.h"
#include "world/operatives/Operative.h"
#include "world/stations/OperativeTarget.h"

namespace {

// Whoever is free is sent to a place of theirs. A tap on anything closes what somebody says.
const Puzzle<MinigameGoTo> PLACES([](MinigameGoTo& walk) {
    if (Finger::thumbs && M::LM()->storyBubble) return Finger::thumbs->Confirm();
    for (const MinigameGoTo::Target& target : walk.targets) {
        const Operative* const worker = M::LM()->GetOperativeByRole(target.operativeTarget->operativeRole);
        const bool isDue = target.button->object->IsActiveSelf() && worker && !worker->targetLock;
        if (isDue || M::LM()->storyBubble) return Finger::Tap(*target.button->object);
    }
});

}  // namespace
