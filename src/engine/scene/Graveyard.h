#pragma once

class Tracked;

// Keeps the memory of what was destroyed until the end of the frame, since its code may still be running.
namespace Graveyard {

void Take(Tracked* destroyed);
void Free();

}  // namespace Graveyard
