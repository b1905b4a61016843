#pragma once

#include <SDL.h>

// The window's size as the desktop has it, in the desktop's points. Apart from the other files, because the headers of
// the window system define words such as `None`.
SDL_Point RealSize(SDL_Window* window);
