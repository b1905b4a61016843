#pragma once

#include <span>

#include "plays/player/Forecast.h"
#include "plays/player/Pace.h"

// What the level's side objective asks of the player's way of working.
struct Aims {
    static Aims OfLevel();

    bool wholeOrdersOnly = false;
    bool serveInARow = false;
    bool wasteNothing = false;
    bool keepStocksFull = false;
    bool leaveTheLast = false;  // of every stock
    bool gatherAtTill = false;
    bool keepMoving = false;
    bool billAtOnce = false;
};

// All that goes into the choice of the next taps.
struct Situation {
    const Glance& glance;
    const Forecast& forecast;
    const Pace& pace;
    const Aims& aims;
};

using Taps = std::vector<Ref<const Object>>;

// One kind of thing that there may be to do; it answers no taps when there is not. A new kind of place adds its own.
using Chore = Taps (*)(const Situation&);

// The most pressing first. The former take none of the main operative's time, and the latter wait until she has some.
std::span<const Chore> SideChores();
std::span<const Chore> MainChores();
std::span<const Chore> MatesChores();  // of the second player
