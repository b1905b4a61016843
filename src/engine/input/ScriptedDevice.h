#pragma once

#include "engine/input/Input.h"

// Hands for tests and for the driver. What they do joins the queue of the real devices, and is seen from the next
// frame on; `Click` and `Strike` therefore take two frames.
namespace ScriptedDevice {

void MoveMouse(Vec2 position);  // in pixels of the screen, from its lower left corner
void PressMouse(MouseButton button = MouseButton::Left);
void ReleaseMouse(MouseButton button = MouseButton::Left);
void Click(Vec2 position);
void TurnWheel(Vec2 notches);
void SetTouchCount(int fingers);

void Press(Key key);  // of a key that is held: a repeat
void Release(Key key);
void Strike(Key key);
void Type(std::string text);
void Compose(std::string text);

// As the player's controller would: 1 and 0 for a button, from -1 to 1 for an axis.
void SetAction(int player, std::string_view name, float value);
void PlugController(int player, ButtonLabels labels = ButtonLabels::Letters);
void UnplugController(int player);

}  // namespace ScriptedDevice
