#pragma once

#include <string>
#include <string_view>
#include <vector>

struct LevelSheetData;

// Where the selected player stands on the way through the levels, as the map sees it. Only the levels of the present
// gameplay type count, and no cutscene.
namespace Route {

const LevelSheetData* RowOf(std::string_view levelId);  // none for a level that does not count
std::vector<std::string> Levels();                      // in play order

// Makes the next level one that exists and is unlocked, like all before it. A new slot needs this, and so does a save
// from a version with other levels.
void OpenTheWay();

// A scene that was watched again is no level.
bool CameFromLevel();
std::string PlayedLevel();  // the last of this run; the next level when there is none

// In free-to-play the map offers one episode at a time. The levels for two belong to none, and are all offered.
bool GoesByEpisode();

}  // namespace Route
