#pragma once

#include "data/balance/Parameter.h"
#include "data/sheets/TableSheet.h"

struct UpgradeData;

// One offer of the upgrade shop: one kind of upgrade at one location. Level indexes count from 0, the columns from 1.
struct UpgradesSheetData : SheetRecord {
    // Its kind among the possible upgrades of the balance configuration, or none.
    const UpgradeData* Kind() const;

    // The highest index that can be bought: one less for every level without a cost. -1 when there is none.
    int MaxLevel() const;

    const std::vector<std::string>& GetAffectedObjects(int levelIndex) const;  // empty: all objects
    bool AnyAffectedObjectsContains(std::string_view objectName) const;
    int GetCost(int levelIndex) const;  // -1 when it cannot be read

    const std::string& GetRecommendationForLevel(int levelIndex) const;
    bool HasRecommendationForLevel(std::string_view levelId, int boughtLevelIndex) const;

    const std::string& GetEpisodeForLevel(int levelIndex) const;
    bool IsUnlockedOnEpisode(int levelIndex, std::string_view episodeId) const;  // it comes with a later episode
    bool IsOnEpisode(int levelIndex, std::string_view episodeId) const;

    std::string uniqueId;
    std::string upgradeDisplayName;  // a text id
    std::string locationNumber;
    std::string upgradeId;    // the kind
    std::string unlockLevel;  // its episode counts wherever an episode column is empty
    std::vector<std::string> affectedObjectsLevel1, affectedObjectsLevel2, affectedObjectsLevel3;
    std::string costLevel1, costLevel2, costLevel3;
    std::string recommendationLevel1, recommendationLevel2, recommendationLevel3;
    std::string episodeLevel1, episodeLevel2, episodeLevel3;

    std::string place;  // for messages
};

// The Upgrades worksheet, by unique id.
class UpgradesSheet final : public TableSheet<UpgradesSheetData> {
public:
    using UpgradesSheetData = ::UpgradesSheetData;

    UpgradesSheet(std::string_view document, std::string sheetName);

    const UpgradesSheetData* GetUpgradeSheetData(std::string_view uniqueId) const { return rows.Find(uniqueId); }
    std::string GetUpgradeDisplayName(std::string_view uniqueId) const;
    std::vector<std::string> GetUniqueIds() const { return rows.Keys(); }
    int GetUpgradeMaxLevel(std::string_view uniqueId) const;  // -1, with a message, for an unknown id or kind

    // Whether the level's location sells an upgrade of that parameter for the object (for any, when the name is
    // empty). Never in the premium edition.
    bool UpgradeExists(Parameter parameter, std::string_view objectName, std::string_view levelId) const;
};
