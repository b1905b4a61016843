#pragma once

#include <SDL_gamecontroller.h>

#include <optional>

// Which controller is in whose hands. One that was lost goes back to its player; a new one goes to the first player
// without one, and waits when there is none.
namespace ControllerSeats {

void Fill();  // with the controllers that are plugged in and have no player
void Leave(SDL_JoystickID id);
std::optional<int> PlayerOf(SDL_JoystickID id);
void Clear();

}  // namespace ControllerSeats
