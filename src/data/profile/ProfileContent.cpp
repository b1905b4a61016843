/*
 * Answers lookups in the worksheets, the configuration and the balance data with references and
 * pointers into what is loaded, so no record is copied. Sheets are reached through `M::MM()` anew
 * on each call, and a source that is absent reads as empty. `HasReached` goes on to ask the
 * profile itself.
 */
#include "data/profile/ProfileContent.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "data/balance/BalanceConfig.h"
#include "data/profile/PlayerProfile.h"
#include "meta/daily/DailyTaskData.h"

namespace {

template <class Sheet>
const decltype(Sheet::rows)& RowsOf(std::shared_ptr<Sheet> MainManager::*sheet) {
    // One empty container for each sheet type; being static, it outlives the call, so the
    // reference to it stays valid.
    static const decltype(Sheet::rows) none;
    const MainManager* main = M::MM();
    return main && main->*sheet ? (main->*sheet)->rows : none;
}

// Without those whose file could not be read.
template <class Record>
std::vector<const Record*> Readable(const std::vector<Asset<Record>>& assets) {
    std::vector<const Record*> records;
    for (const Asset<Record>& asset : assets)
        if (asset) records.push_back(asset.get());
    return records;
}

}  // namespace

namespace ProfileContent {

const OrderedMap<std::string, LevelSheetData>& LevelRows() { return RowsOf(&MainManager::levelSheet); }
const OrderedMap<std::string, ChapterSheetData>& ChapterRows() { return RowsOf(&MainManager::chapterSheet); }
const OrderedMap<std::string, UpgradesSheetData>& UpgradeRows() { return RowsOf(&MainManager::upgradesSheet); }

std::string FirstEpisode() { return ChapterRows().empty() ? "" : M::MM()->chapterSheet->GetFirstEpisodeName(); }

std::string FirstSeason() {
    // Unreadable assets are already left out: if the first season fails to load, the second one's
    // id is returned.
    const auto seasons = Seasons();
    return seasons.empty() ? "" : seasons.front()->id;
}

std::vector<const SeasonData*> Seasons() {
    if (!MainManager::Config) return {};
    return Readable(MainManager::Config->seasons);
}

std::vector<const BoosterData*> Boosters() {
    if (!BalanceConfig::Current()) return {};
    return Readable(BalanceConfig::Current()->boosterData);
}

std::vector<const DailyTaskData*> DailyTasks() {
    if (!BalanceConfig::Current()) return {};
    return Readable(BalanceConfig::Current()->dailyTasks);
}

const ChapterSheetData* ChapterOf(std::string_view levelId) {
    // Rows can only exist when both the manager and its sheet do, so this one test guards both
    // dereferences.
    return ChapterRows().empty() ? nullptr : M::MM()->chapterSheet->FirstWithLevel(levelId);
}

bool IsMultiplayer() { return M::MM() && M::MM()->gameplayType == GameplayType::Multiplayer; }

bool HasReached(std::string_view levelId) {
    // With the current level numbered 12, level 9 is reached and 13 is not. An id without a number
    // gives -1 and so counts as reached.
    return PlayerProfile::GetLevelNumber(M::PP()->GetCurrentSingleplayerLevel()) >=
           PlayerProfile::GetLevelNumber(levelId);
}

}  // namespace ProfileContent
