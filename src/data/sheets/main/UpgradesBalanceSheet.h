#pragma once

#include "data/sheets/TableSheet.h"

// What each level of one kind of upgrade does.
struct UpgradesBalanceSheetData : SheetRecord {
    const std::string& DescForLevel(int levelIndex) const;

    std::string upgradeId;
    std::vector<std::string> valuesLevel1, valuesLevel2, valuesLevel3;  // a number for each parameter of the level
    std::string descLevel1, descLevel2, descLevel3;                     // text ids
};

// The UpgradesBalance worksheet, by kind of upgrade. An unknown kind is reported and gives nothing.
class UpgradesBalanceSheet final : public TableSheet<UpgradesBalanceSheetData> {
public:
    using UpgradesBalanceSheetData = ::UpgradesBalanceSheetData;

    UpgradesBalanceSheet(std::string_view document, std::string sheetName);

    const UpgradesBalanceSheetData* GetUpgradeBalanceSheetData(std::string_view upgradeId) const;
    std::vector<std::string> GetUpgradeValuesForLevel(std::string_view upgradeId, int levelIndex) const;
    std::string GetUpgradeDescription(std::string_view upgradeId, int levelIndex) const;
};
