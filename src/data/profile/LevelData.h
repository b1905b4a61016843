#pragma once

#include "data/profile/PlayerProfile.h"

class Json;
class JSONSerializationMethods;

// What a player has reached in one level.
class PlayerProfile::LevelData {
public:
    bool LastStarReached() const { return stars.back() >= 0; }

    void WriteMembers(JSONSerializationMethods& writer) const;
    std::string TranslateToJSON() const;  // without braces
    void Decode(const Json& stored);

    int bestScore = 0;

    // -1 while missing, else the highest difficulty on which it was reached. Free-to-play stars hold 0.
    std::array<int, 3> stars = {-1, -1, -1};
    int critter = -1;
    int diamond = -1;  // the side objective

    bool completed = false;
    bool unlocked = false;  // it has been the current level
    bool unlockAnimationPlayed = false;
    std::vector<int> products, upgrades;     // only carried from save to save
    int introWatched = 0, outroWatched = 0;  // 0 not seen, 1 skipped, 2 watched to the end
    std::string levelType;                   // of its row, when the record was made
};
