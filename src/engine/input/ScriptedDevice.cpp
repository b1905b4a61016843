#include "engine/input/ScriptedDevice.h"

#include "engine/input/InputEvent.h"

void ScriptedDevice::MoveMouse(Vec2 position) { Input::Send(MouseMoved{position}); }
void ScriptedDevice::PressMouse(MouseButton button) { Input::Send(MouseButtonChanged{button, true}); }
void ScriptedDevice::ReleaseMouse(MouseButton button) { Input::Send(MouseButtonChanged{button, false}); }

void ScriptedDevice::Click(Vec2 position) {
    MoveMouse(position);
    PressMouse();
    ReleaseMouse();
}

void ScriptedDevice::TurnWheel(Vec2 notches) { Input::Send(WheelTurned{notches}); }
void ScriptedDevice::SetTouchCount(int fingers) { Input::Send(TouchesChanged{fingers}); }

void ScriptedDevice::Press(Key key) { Input::Send(KeyChanged{key, true}); }
void ScriptedDevice::Release(Key key) { Input::Send(KeyChanged{key, false}); }

void ScriptedDevice::Strike(Key key) {
    Press(key);
    Release(key);
}

void ScriptedDevice::Type(std::string text) { Input::Send(TextTyped{std::move(text)}); }
void ScriptedDevice::Compose(std::string text) { Input::Send(TextComposed{std::move(text)}); }

void ScriptedDevice::SetAction(int player, std::string_view name, float value) {
    Input::Send(PartMoved{CheckedPlayer(player), BINDINGS[FirstBinding(name)].part.value(), value});
}

void ScriptedDevice::PlugController(int player, ButtonLabels labels) {
    Input::Send(ControllerPlugged{CheckedPlayer(player), labels});
}
void ScriptedDevice::UnplugController(int player) { Input::Send(ControllerUnplugged{CheckedPlayer(player)}); }
