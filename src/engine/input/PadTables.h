#pragma once

#include <SDL_gamecontroller.h>

#include <utility>

#include "engine/input/Bindings.h"

// The names that the system library has for the parts of a controller.

inline constexpr std::pair<SDL_GameControllerButton, Pad> PAD_BUTTONS[] = {
    {SDL_CONTROLLER_BUTTON_DPAD_LEFT, Pad::Left},
    {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, Pad::Right},
    {SDL_CONTROLLER_BUTTON_DPAD_DOWN, Pad::Down},
    {SDL_CONTROLLER_BUTTON_DPAD_UP, Pad::Up},
    {SDL_CONTROLLER_BUTTON_A, Pad::A},
    {SDL_CONTROLLER_BUTTON_B, Pad::B},
    {SDL_CONTROLLER_BUTTON_X, Pad::X},
    {SDL_CONTROLLER_BUTTON_Y, Pad::Y},
    {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, Pad::LeftBumper},
    {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, Pad::RightBumper},
    {SDL_CONTROLLER_BUTTON_START, Pad::Start},
    {SDL_CONTROLLER_BUTTON_BACK, Pad::Back},
};

inline constexpr std::pair<SDL_GameControllerAxis, Pad> PAD_AXES[] = {
    {SDL_CONTROLLER_AXIS_LEFTX, Pad::StickX},
    {SDL_CONTROLLER_AXIS_LEFTY, Pad::StickY},
    {SDL_CONTROLLER_AXIS_TRIGGERRIGHT, Pad::RightTrigger},
};
