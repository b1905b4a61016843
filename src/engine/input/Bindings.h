#pragma once

#include <optional>
#include <string_view>

#include "engine/input/Key.h"

// The parts of a controller. The face buttons go by their letter, wherever it lies; of one that has shapes, A is the
// cross, B the circle, X the square and Y the triangle. Axes count right and up as positive.
// clang-format off
enum class Pad {
    StickX, StickY, Left, Right, Down, Up,
    A, B, X, Y,
    LeftBumper, RightBumper, RightTrigger, Start, Back,
};
// clang-format on

constexpr int PAD_PARTS = static_cast<int>(Pad::Back) + 1;
constexpr int KEYBOARD_PLAYERS = 2;

// One way to drive an action. The value of an action is the sum of its rows, kept within -1 and 1.
struct ActionBinding {
    std::string_view action;
    std::optional<Pad> part;
    std::optional<Key> keys[KEYBOARD_PLAYERS];
    float direction = 1;
};

// The first row of an action has a part that drives nothing else. "Action Right" is the game's confirm button.
// clang-format off
inline constexpr ActionBinding BINDINGS[] = {
    // action           controller         player 0          player 1
    {"Move Horizontal", Pad::StickX},
    {"Move Horizontal", Pad::Right,        {Key::Right,      Key::D}},
    {"Move Horizontal", Pad::Left,         {Key::Left,       Key::A}, -1},
    {"Move Vertical",   Pad::StickY},
    {"Move Vertical",   Pad::Up,           {Key::Up,         Key::W}},
    {"Move Vertical",   Pad::Down,         {Key::Down,       Key::S}, -1},
    {"Action Right",    Pad::A,            {Key::Return,     Key::E}},
    {"Action Right",    {},                {Key::KeypadEnter}},
    {"Action Right",    {},                {Key::Space}},
    {"Action Left",     Pad::Y,            {Key::J,          Key::Q}},
    {"Action Up",       Pad::X,            {Key::K,          Key::R}},
    {"Action Down",     Pad::B,            {Key::Backspace,  Key::F}},
    {"Show Cursor",     Pad::RightBumper,  {Key::RightShift}},
    {"Activate Map",    Pad::LeftBumper,   {Key::Tab}},
    {"Escape",          Pad::Back,         {Key::Escape}},
    {"Pause",           Pad::Start,        {Key::P}},
    {"Attack",          Pad::RightTrigger, {Key::Space,      Key::LeftShift}},
    {"Attack",          Pad::A,            {Key::Return,     Key::E}},
};
// clang-format on

// The buttons that press the free cursor of each player, and the action that they stand for.
inline constexpr std::string_view CLICK_BUTTONS[] = {"JoystickButton0", "P2Click", "P3Click", "P4Click"};
constexpr std::string_view CLICK_ACTION = "Action Right";

// These drive their actions even while a text is being typed.
inline constexpr Key KEYS_BESIDE_TYPING[] = {Key::Escape, Key::Up, Key::Down};

// The index of an action's first row. Throws for a name that has none.
size_t FirstBinding(std::string_view action);

// The first key by which a player drives an action in that direction. Players beyond the keyboard's have none.
std::optional<Key> KeyFor(int player, std::string_view action, float direction = 1);

// Throws for a number that is no player's.
int CheckedPlayer(int player);
