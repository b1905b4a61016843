#pragma once

union SDL_Event;

// Keyboard, mouse, touch screen and controllers of a run in a window: turns the system's events into `InputEvent`s.
namespace RealDevices {

void Open();
void Close();

void Take(const SDL_Event& event);
void TakeAll();  // that wait; a window looks at its events itself

// Tells the system what the game has asked for since the last frame: typing, and the cursor's lock.
void ApplyWishes();

}  // namespace RealDevices
