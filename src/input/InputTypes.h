#pragma once

// The four face buttons of a controller, by their place. The right one confirms.
enum class ActionButtonType { None, ButtonDown, ButtonRight, ButtonLeft, ButtonUp };

// Pressed in this frame, released in this frame, or held.
enum class ActionButtonEventType { None, ButtonDown, ButtonUp, ButtonHold };

enum class AxisDirection { None, N, NE, E, SE, S, SW, W, NW };

enum class PlatfromControllerButton {
    None,
    Left,
    Up,
    Right,
    Down,
    ActionLeft,
    ActionUp,
    ActionRight,
    ActionDown,
    LeftBumper,
    RightBumper,
    Menu,
};
