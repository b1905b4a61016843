#pragma once

#include <string_view>

// How fast and how far ahead somebody plays. All of them know the same, and heed the side objective.
struct Pace {
    std::string_view name;
    float looksAgainAfter = 0;  // seconds; a look ends in at most one tap
    int jobsLinedUp = 0;        // for each operative, with the one under way
    bool bringsWholeOrders = false;
    bool playsForBonuses = false;  // serves several in a row, gathers guests at the till, works ahead
};

inline constexpr Pace IDLE{"idle", 60, 0};  // never taps
inline constexpr Pace CALM{"calm", 1.5f, 1};
inline constexpr Pace PRACTISED{"practised", .7f, 3, true};
inline constexpr Pace EXPERT{"expert", .3f, 8, true, true};
