#pragma once

class Object;

// The level's list of those who are on their way out, by which the till opens and shuts the door.
namespace Departures {

void Add(Object& leaving);
void Remove(Object& gone);  // and destroys it

}  // namespace Departures
