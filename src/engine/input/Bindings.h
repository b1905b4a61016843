#pragma once

#include <optional>
#include <string_view>

#include "engine/input/Key.h"

// The parts of a controller; the face buttons go by their place. Axes count right and up as positive.
// clang-format off
enum class Control {
    StickX, StickY, PadLeft, PadRight, PadDown, PadUp,
    FaceDown, FaceRight, FaceLeft, FaceUp,
    LeftBumper, RightBumper, RightTrigger, Start, Back,
};
// clang-format on

constexpr int CONTROL_COUNT = static_cast<int>(Control::Back) + 1;
constexpr int KEYBOARD_PLAYERS = 2;

// One way to drive an action. The value of an action is the sum of its rows, kept within -1 and 1.
struct ActionBinding {
    std::string_view action;
    std::optional<Control> control;
    std::optional<Key> keys[KEYBOARD_PLAYERS];
    float direction = 1;
};

// The first row of an action has a control that drives nothing else. "Action Right" is the game's confirm button.
// clang-format off
inline constexpr ActionBinding BINDINGS[] = {
    // action           controller             player 0          player 1
    {"Move Horizontal", Control::StickX},
    {"Move Horizontal", Control::PadRight,     {Key::Right,      Key::D}},
    {"Move Horizontal", Control::PadLeft,      {Key::Left,       Key::A}, -1},
    {"Move Vertical",   Control::StickY},
    {"Move Vertical",   Control::PadUp,        {Key::Up,         Key::W}},
    {"Move Vertical",   Control::PadDown,      {Key::Down,       Key::S}, -1},
    {"Action Right",    Control::FaceRight,    {Key::Return,     Key::E}},
    {"Action Right",    {},                    {Key::KeypadEnter}},
    {"Action Right",    {},                    {Key::Space}},
    {"Action Left",     Control::FaceLeft,     {Key::Comma,      Key::Q}},
    {"Action Up",       Control::FaceUp,       {Key::Period,     Key::R}},
    {"Action Down",     Control::FaceDown,     {Key::Slash,      Key::F}},
    {"Show Cursor",     Control::RightBumper,  {Key::RightShift}},
    {"Activate Map",    Control::LeftBumper,   {Key::Tab}},
    {"Escape",          Control::Start,        {Key::Escape}},
    {"Escape",          Control::Back},
    {"Attack",          Control::RightTrigger, {Key::Space,      Key::LeftShift}},
    {"Attack",          Control::FaceRight,    {Key::Return,     Key::E}},
};
// clang-format on

// The buttons that press the free cursor of each player, and the action that they stand for.
inline constexpr std::string_view CLICK_BUTTONS[] = {"JoystickButton0", "P2Click", "P3Click", "P4Click"};
constexpr std::string_view CLICK_ACTION = "Action Right";

// These drive their actions even while a text is being typed.
inline constexpr Key KEYS_BESIDE_TYPING[] = {Key::Escape, Key::Up, Key::Down};

// The index of an action's first row. Throws for a name that has none.
size_t FirstBinding(std::string_view action);

// Throws for a number that is no player's.
int CheckedPlayer(int player);
