#pragma once

#include <vector>

#include "engine/base/Math.h"

class Object;
struct Request;
class Thumbs;

// The real input, by a finger's hand. Points are pixels of the screen.
namespace Finger {

// Where the object is touched: the middle of its widget, or the part of its collider that lies clearest of all others.
// What is drawn only in the frame of a minigame is found there.
Vec2 PlaceOf(const Object& target);
Vec2 PlaceInFrame(Vec2 point);  // of the minigame's world

inline bool touchesTheScreen = false;  // else it presses a mouse; for taps alone, once virtual devices are open

void Tap(const Object& target);
void Tap(Vec2 place);

// Whoever plays minigames with a controller has these do it all, and taps last for several frames too.
inline Thumbs* thumbs = nullptr;

// These last for several frames. `Move` carries them on before each, and answers whether one is under way.
void Hold(Vec2 place, float seconds);
void Drag(Vec2 from, Vec2 to, float seconds = .4f);
void Trace(const std::vector<Vec2>& places, float seconds);  // presses at the first, and lets go at the last
bool Move();

// For what a tutorial asks for, in pixels of the screen.
Vec2 PlaceOf(const Request& request);

}  // namespace Finger
