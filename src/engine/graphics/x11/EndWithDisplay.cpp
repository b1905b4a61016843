#include "engine/graphics/x11/EndWithDisplay.h"

#include <X11/Xlib.h>

#include "engine/base/Log.h"

void EndWithDisplay() {
    XSetIOErrorHandler([](Display*) -> int {
        Log::Error("The display that the game's window was on is gone.");
        std::_Exit(1);
    });
}
