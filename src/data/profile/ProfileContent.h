#pragma once

#include "data/records/BoosterData.h"
#include "data/records/SeasonData.h"
#include "data/sheets/main/ChapterSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "data/sheets/main/UpgradesSheet.h"

struct DailyTaskData;

// What the profile looks up in the worksheets and the configuration. What is not loaded reads as empty.
namespace ProfileContent {

const OrderedMap<std::string, LevelSheetData>& LevelRows();
const OrderedMap<std::string, ChapterSheetData>& ChapterRows();
const OrderedMap<std::string, UpgradesSheetData>& UpgradeRows();

std::string FirstEpisode();
std::string FirstSeason();
std::vector<const SeasonData*> Seasons();
std::vector<const BoosterData*> Boosters();
std::vector<const DailyTaskData*> DailyTasks();
const ChapterSheetData* ChapterOf(std::string_view levelId);  // the first that lists it, or none

bool IsMultiplayer();

// Whether the selected player's story has come to a level. Those of every kind lie on the way.
bool HasReached(std::string_view levelId);

}  // namespace ProfileContent
