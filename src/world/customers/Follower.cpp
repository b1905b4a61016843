/*
 * Ends a follower through `Departures::Remove`, so its object is destroyed too.
 */
#include "world/customers/Follower.h"

#include "world/customers/Departures.h"

void Follower::Despawn() { Departures::Remove(*object); }
