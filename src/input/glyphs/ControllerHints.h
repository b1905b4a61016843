#pragma once

#include "input/InputTypes.h"

class Object;

// The pictures of face buttons that stand beside what a player has in focus.
namespace ControllerHints {

// In the player's colour, or grey while that button does nothing there. `None` means any button.
Object& Show(int playerId, ActionButtonType button, bool answers);
void Hide(int playerId, ActionButtonType button);

}  // namespace ControllerHints
