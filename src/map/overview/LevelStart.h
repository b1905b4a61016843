#pragma once

#include "data/profile/PlayerProfile.h"
#include "level/TimelineType.h"

struct LevelSheetData;

// How a level is to be started, and whether it may be.
struct LevelStart {
    enum class Gate { Open, Finished, Locked, NoLives };
    static constexpr int KEEP_DIFFICULTY = -1;

    static Gate GateOf(const LevelSheetData& row, const PlayerProfile::LevelData& saved, bool hasLives);
    static bool HasLives();  // always in premium

    static LevelStart FromButton(const LevelSheetData& row, const PlayerProfile::LevelData& saved);
    static LevelStart FromMarker(const LevelSheetData& row, const PlayerProfile::LevelData& saved);

    void OpenBriefing() const;  // whose play button starts it

    std::string level;
    int difficulty = KEEP_DIFFICULTY;
    TimelineType timeline = TimelineType::Intro;
    bool skipIntro = false;
};
