#pragma once

#include <functional>

#include "engine/base/Ref.h"
#include "engine/resources/Resources.h"

class FlyingObject;
class Item;
class Object;
class Sprite;

// How the rules show items on their way, and reach the tray on the screen. All of it may be absent: a flight then
// arrives within the call.
namespace ItemFlights {

void Fly(Asset<Sprite> picture, const Object& from, const Object& to, std::function<void()> onArrival);
Ref<FlyingObject> FlyToTray(const Item& item, const Object& from);  // before it is on it

void ShowTray();      // anew, for its present size
void ForceRemoval();  // of an item that is being thrown away, if there is one

}  // namespace ItemFlights
