#include "engine/graphics/x11/AskForSize.h"

#include <SDL_syswm.h>

// SDL would go on with the size that it has asked for, whatever the desktop makes of it.
void AskForSize(SDL_Window* window, SDL_Point size) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11)
        return SDL_SetWindowSize(window, size.x, size.y);
    XResizeWindow(info.info.x11.display, info.info.x11.window, size.x, size.y);
}
