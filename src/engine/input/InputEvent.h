#pragma once

#include <variant>

#include "engine/input/Bindings.h"
#include "engine/input/Input.h"

// What real and scripted devices report.
// clang-format off
struct KeyChanged { Key key; bool down; };
struct TextTyped { std::string text; };
struct TextComposed { std::string text; };
struct MouseMoved { Vec2 position; };
struct MouseLeft {};
struct MouseButtonChanged { MouseButton button; bool down; };
struct WheelTurned { Vec2 notches; };
struct TouchesChanged { int count; };
struct PartMoved { int player; Pad part; float value; };
struct ControllerPlugged { int player; ButtonLabels labels; };
struct ControllerUnplugged { int player; };
// clang-format on

using InputEvent = std::variant<KeyChanged, TextTyped, TextComposed, MouseMoved, MouseLeft, MouseButtonChanged,
                                WheelTurned, TouchesChanged, PartMoved, ControllerPlugged, ControllerUnplugged>;

namespace Input {

// Each frame takes from this queue as many events as it can show without hiding one behind another.
void Send(InputEvent event);
bool HasEventsWaiting();

Rect TypingField();

}  // namespace Input
