#pragma once

#include <SDL.h>

// Asks the desktop for another size of the window, in its points. It may take its time, or refuse: the window has its
// old size until an event tells of a new one. Apart from the other files, because the headers of the window system
// define words such as `None`.
void AskForSize(SDL_Window* window, SDL_Point size);
