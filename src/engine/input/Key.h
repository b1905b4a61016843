#pragma once

#include "engine/base/Enum.h"

// The keys that the game can ask about. Letters go by what is printed on them, the others by their place.
// clang-format off
enum class Key {
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Escape, Return, KeypadEnter, Space, Tab, Backspace, Delete, Insert,
    Left, Right, Up, Down, Home, End, PageUp, PageDown,
    BackQuote, Comma, Period, Slash,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
};
// clang-format on

constexpr int KEY_COUNT = static_cast<int>(Key::RightAlt) + 1;

template <>
inline constexpr int ENUM_LIMIT<Key> = KEY_COUNT;
