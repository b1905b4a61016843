#pragma once

class Object;

namespace Finger {

// Presses and releases on the object, through the real input: on its widget, or on the part of its collider that lies
// clearest of all others.
void Tap(const Object& target);

}  // namespace Finger
