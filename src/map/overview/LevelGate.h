#pragma once

#include "data/profile/PlayerProfile.h"
#include "level/LevelStart.h"

struct LevelSheetData;

// Whether a level may be started from the map, and on which difficulty and at which part it then begins.
namespace LevelGate {

enum class State { Open, Finished, Locked, NoLives };

State Of(const LevelSheetData& row, const PlayerProfile::LevelData& saved, bool hasLives);
bool HasLives();  // always in premium

LevelStart FromButton(const LevelSheetData& row, const PlayerProfile::LevelData& saved);
LevelStart FromMarker(const LevelSheetData& row, const PlayerProfile::LevelData& saved);

}  // namespace LevelGate
