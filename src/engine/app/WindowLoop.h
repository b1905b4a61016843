#pragma once

// Frame after frame at the display's pace, until the application quits.
namespace WindowLoop {

void Run();

}  // namespace WindowLoop
