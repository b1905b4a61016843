#pragma once

#include "engine/device/Duration.h"

// How lives come back in the free-to-play edition, by the day clock.
namespace Lives {

// Grants a life for each whole period that has passed, and ends infinite lives that have run out. Saves what it
// changes.
void CatchUp();

// Until infinite lives end, or else until the next life; none while the lives are full.
std::optional<Duration> Countdown();

Duration GetTimeLeftToFullLifes();  // zero while they are full or infinite

}  // namespace Lives
