/*
 * Loads the offers of the upgrade shop and answers what they cost, which objects they affect and
 * when they are recommended. An offer holds the raw column texts; costs and locations are parsed
 * when asked for, and a text that does not parse is logged with the offer's place. What an upgrade
 * does is kept apart in the balance configuration, so MaxLevel and UpgradeExists depend on
 * BalanceConfig::Current() as well as on the rows.
 */
#include "data/sheets/main/UpgradesSheet.h"

#include <algorithm>

#include "core/C.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceConfig.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Strings.h"

namespace {

using namespace ColumnRule;
using UpgradeRow = UpgradesSheetData;

constexpr UpgradesSheet::Column UPGRADE_COLUMNS[] = {
    {"#uniqueId", &UpgradeRow::uniqueId},
    {"#upgradeDisplayName", &UpgradeRow::upgradeDisplayName},
    {"#locationNumber", &UpgradeRow::locationNumber, WHOLE_NUMBER},
    {"#upgradeId", &UpgradeRow::upgradeId},
    {"#unlockLevel", &UpgradeRow::unlockLevel},
    {"#affectedObjectsLevel1", &UpgradeRow::affectedObjectsLevel1},
    {"#affectedObjectsLevel2", &UpgradeRow::affectedObjectsLevel2},
    {"#affectedObjectsLevel3", &UpgradeRow::affectedObjectsLevel3},
    {"#costLevel1", &UpgradeRow::costLevel1, WHOLE_NUMBER},
    {"#costLevel2", &UpgradeRow::costLevel2, WHOLE_NUMBER},
    {"#costLevel3", &UpgradeRow::costLevel3, WHOLE_NUMBER},
    {"#recommendationLevel1", &UpgradeRow::recommendationLevel1, OPTIONAL},
    {"#recommendationLevel2", &UpgradeRow::recommendationLevel2, OPTIONAL},
    {"#recommendationLevel3", &UpgradeRow::recommendationLevel3, OPTIONAL},
    {"#episodeLevel1", &UpgradeRow::episodeLevel1, OPTIONAL},
    {"#episodeLevel2", &UpgradeRow::episodeLevel2, OPTIONAL},
    {"#episodeLevel3", &UpgradeRow::episodeLevel3, OPTIONAL},
};

// These four tables turn a level index into a member, index 0 being the Level1 column. They need
// equal lengths, because CheckLevel measures COSTS alone and answers for OBJECTS too.
constexpr std::vector<std::string> UpgradeRow::*OBJECTS[] = {
    &UpgradeRow::affectedObjectsLevel1, &UpgradeRow::affectedObjectsLevel2, &UpgradeRow::affectedObjectsLevel3};
constexpr std::string UpgradeRow::*COSTS[] = {&UpgradeRow::costLevel1, &UpgradeRow::costLevel2,
                                              &UpgradeRow::costLevel3};
constexpr std::string UpgradeRow::*RECOMMENDATIONS[] = {
    &UpgradeRow::recommendationLevel1, &UpgradeRow::recommendationLevel2, &UpgradeRow::recommendationLevel3};
constexpr std::string UpgradeRow::*EPISODES[] = {&UpgradeRow::episodeLevel1, &UpgradeRow::episodeLevel2,
                                                 &UpgradeRow::episodeLevel3};

bool CheckLevel(const UpgradeRow& offer, int levelIndex) {
    const bool isValid = levelIndex >= 0 && levelIndex < std::ssize(COSTS);
    if (!isValid) DebugManager::LogError(Concat("Invalid level ", levelIndex, offer.place));
    return isValid;
}

// The fallback 0 is compared like any other number, so an unreadable offer counts as one at
// location 0.
int LocationOf(const UpgradeRow& offer) {
    if (const auto location = ParseInt(offer.locationNumber)) return *location;
    DebugManager::LogError(
        Concat("Couldn't parse loaction number (", offer.locationNumber, ") of upgrade ", offer.uniqueId, offer.place));
    return 0;
}

bool Changes(const UpgradeRow& offer, Parameter parameter, std::string_view objectName) {
    const UpgradeData* kind = offer.Kind();
    // Parameter and object must meet at the same level: if only level 2 of the kind has the
    // parameter, an object listed for level 1 alone does not count. Without a kind the loop does
    // not run and the answer is false.
    for (int index = 0; kind && index < std::ssize(kind->levels); ++index) {
        if (!kind->levels[index].HasParam(parameter)) continue;
        if (objectName.empty() || std::ranges::count(offer.GetAffectedObjects(index), objectName)) return true;
    }
    return false;
}

}  // namespace

// Looked up anew on each call, so the answer follows the current configuration. Null means that
// there is no configuration or that it lacks this kind.
const UpgradeData* UpgradesSheetData::Kind() const {
    const BalanceConfig* config = BalanceConfig::Current();
    return config ? config->FindUpgrade(upgradeId) : nullptr;
}

int UpgradesSheetData::MaxLevel() const {
    const UpgradeData* kind = Kind();
    if (!kind) {
        DebugManager::LogError(Concat("Upgrade ", uniqueId, " is of the kind ", Quoted(upgradeId),
                                      ", which Balance Config does not list", place));
        return -1;
    }
    int maxLevel = -1;
    // Counts the priced levels: costs of 100, 250 and an empty one give -1 + 2 = 1. The count is
    // an index only if the prices fill the levels from the first one up.
    for (int index = 0; index < std::ssize(kind->levels); ++index)
        if (ParseInt(FieldAt(*this, COSTS, index)).value_or(0) > 0) ++maxLevel;
    return maxLevel;
}

const std::vector<std::string>& UpgradesSheetData::GetAffectedObjects(int levelIndex) const {
    CheckLevel(*this, levelIndex);
    return FieldAt(*this, OBJECTS, levelIndex);
}

bool UpgradesSheetData::AnyAffectedObjectsContains(std::string_view objectName) const {
    return std::ranges::any_of(OBJECTS, [&](auto objects) { return std::ranges::count(this->*objects, objectName); });
}

int UpgradesSheetData::GetCost(int levelIndex) const {
    // A bad index yields a text that cannot be parsed, so it leaves the same way as an unreadable
    // cost: with a second message and -1.
    const std::string text = CheckLevel(*this, levelIndex) ? this->*COSTS[levelIndex] : "Invalid level";
    if (const auto cost = ParseInt(text)) return *cost;
    DebugManager::LogError(Concat("Couldn't parse cost ", text, " to int value. (Upgrade: ", uniqueId,
                                  ", level: ", levelIndex + 1, ")", place));
    return -1;
}

const std::string& UpgradesSheetData::GetRecommendationForLevel(int levelIndex) const {
    return FieldAt(*this, RECOMMENDATIONS, levelIndex);
}

bool UpgradesSheetData::HasRecommendationForLevel(std::string_view levelId, int boughtLevelIndex) const {
    const int reached = PlayerProfile::GetLevelNumber(levelId);
    // Looks at the levels not yet bought, from the highest down: with a highest index of 2 and
    // index 0 bought, these are 2 and 1. For an unknown kind MaxLevel is -1 and there are none.
    for (int index = MaxLevel(); index >= 0 && index > boughtLevelIndex; --index) {
        const std::string& recommended = GetRecommendationForLevel(index);
        if (!recommended.empty() && reached >= PlayerProfile::GetLevelNumber(recommended)) return true;
    }
    return false;
}

const std::string& UpgradesSheetData::GetEpisodeForLevel(int levelIndex) const {
    return FieldAt(*this, EPISODES, levelIndex);
}

bool UpgradesSheetData::IsUnlockedOnEpisode(int levelIndex, std::string_view episodeId) const {
    const std::string& episode = GetEpisodeForLevel(levelIndex);
    // The comparison is strict, so the same episode gives false. A level without an episode of its
    // own does too; the fallback of IsOnEpisode is not used here.
    return !episode.empty() &&
           PlayerProfile::GetEpisodeNumberFromName(episode) > PlayerProfile::GetEpisodeNumberFromName(episodeId);
}

bool UpgradesSheetData::IsOnEpisode(int levelIndex, std::string_view episodeId) const {
    // Held by value, as the fallback may replace the text while the row stays as it is.
    std::string episode = GetEpisodeForLevel(levelIndex);
    if (episode.empty()) episode = PlayerProfile::GetEpisodeIdFromLevelName(unlockLevel);
    return !episode.empty() && episode == episodeId;
}

UpgradesSheet::UpgradesSheet(std::string_view document, std::string sheetName)
    : TableSheet(std::move(sheetName), "UpgradeSheet", UPGRADE_COLUMNS, Report::Error) {
    SheetReader::LoadSheet(document, *this);
    // Records cannot ask the sheet for a place, so each gets its own text. This must follow
    // LoadSheet, since the loop reaches only rows already there.
    for (auto& [id, offer] : rows) offer.place = Place(offer.sheetRow);
    if (IsSilentlyEmpty()) Tell(Report::Warning, "Unable to read data from Upgrades Sheet" + Place());
}

std::string UpgradesSheet::GetUpgradeDisplayName(std::string_view uniqueId) const {
    const UpgradeRow* offer = rows.Find(uniqueId);
    return offer ? offer->upgradeDisplayName : "";
}

int UpgradesSheet::GetUpgradeMaxLevel(std::string_view uniqueId) const {
    if (const UpgradeRow* offer = rows.Find(uniqueId)) return offer->MaxLevel();
    // A known offer without a priced level gives -1 too, but without this message.
    DebugManager::LogError(Concat("Couldn't find ", uniqueId, " in Upgrades Sheet", Place()));
    return -1;
}

bool UpgradesSheet::UpgradeExists(Parameter parameter, std::string_view objectName, std::string_view levelId) const {
    if (!C::IF_ENABLE_FREE_TO_PLAY) return false;
    const int location = PlayerProfile::GetLocationFromLevelName(levelId);
    // The location is compared first, so the balance configuration is asked only about offers at
    // the level's own location.
    return std::ranges::any_of(rows, [&](const auto& entry) {
        return LocationOf(entry.second) == location && Changes(entry.second, parameter, objectName);
    });
}
