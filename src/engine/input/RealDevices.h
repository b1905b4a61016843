#pragma once

union SDL_Event;

// Keyboard, mouse, touch screen and controllers of a run in a window: turns the system's events into `InputEvent`s.
namespace RealDevices {

void Open();
void Close();

void Take(const SDL_Event& event);
void TakeAll();  // that wait; a window looks at its events itself

// Tells the system when the game begins and stops to take text, and where.
void ApplyTyping();

}  // namespace RealDevices
