#pragma once

#include "engine/base/Event.h"

// Frame after frame at the display's pace, until the application quits.
namespace WindowLoop {

void Run();

// The player pressed Alt+Return or F11. For developers F11 has another meaning.
Event<>& FullScreenAsked();

}  // namespace WindowLoop
