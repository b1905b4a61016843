#include "input/PlayerControllerApplet.h"

#include "core/M.h"
#include "core/MainManager.h"

void PlayerControllerApplet::CallApplet() {
    const bool together = M::MM()->gameplayType == GameplayType::Multiplayer;
    minNumberOfPlayers = together ? 2 : 0;
    maxNumberOfPlayers = together ? 2 : 1;
}
