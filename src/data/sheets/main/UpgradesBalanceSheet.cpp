/*
 * Loads the upgrade balance table and answers what a level of one kind of upgrade is worth and how
 * it is described. The constructor hands the column table to TableSheet and lets SheetReader fill
 * the rows; after that the lookups only read. The getters by level go through
 * GetUpgradeBalanceSheetData, so an unknown id is logged there and comes back as an empty result.
 */
#include "data/sheets/main/UpgradesBalanceSheet.h"

#include "core/debug/DebugManager.h"
#include "engine/base/Strings.h"

namespace {

using namespace ColumnRule;
using UpgradeValuesRow = UpgradesBalanceSheetData;

constexpr UpgradesBalanceSheet::Column UPGRADE_VALUES_COLUMNS[] = {
    {"#upgradeId", &UpgradeValuesRow::upgradeId},
    {"#valuesLevel1", &UpgradeValuesRow::valuesLevel1, NUMBER},
    {"#valuesLevel2", &UpgradeValuesRow::valuesLevel2, NUMBER},
    {"#valuesLevel3", &UpgradeValuesRow::valuesLevel3, NUMBER},
    {"#descLevel1", &UpgradeValuesRow::descLevel1},
    {"#descLevel2", &UpgradeValuesRow::descLevel2},
    {"#descLevel3", &UpgradeValuesRow::descLevel3},
};

// The level index, counted from 0, picks the member: VALUES[1] is valuesLevel2. DESCRIPTIONS must
// keep the same order, since the same index is used for both.
constexpr std::vector<std::string> UpgradeValuesRow::*VALUES[] = {
    &UpgradeValuesRow::valuesLevel1, &UpgradeValuesRow::valuesLevel2, &UpgradeValuesRow::valuesLevel3};
constexpr std::string UpgradeValuesRow::*DESCRIPTIONS[] = {&UpgradeValuesRow::descLevel1, &UpgradeValuesRow::descLevel2,
                                                           &UpgradeValuesRow::descLevel3};

}  // namespace

const std::string& UpgradesBalanceSheetData::DescForLevel(int levelIndex) const {
    return FieldAt(*this, DESCRIPTIONS, levelIndex);
}

UpgradesBalanceSheet::UpgradesBalanceSheet(std::string_view document, std::string sheetName)
    : TableSheet(std::move(sheetName), "UpgradeBalanceSheet", UPGRADE_VALUES_COLUMNS) {
    SheetReader::LoadSheet(document, *this);
    if (IsSilentlyEmpty()) Tell(Report::Warning, "Unable to read data from Upgrades Balance Sheet" + Place());
}

const UpgradesBalanceSheetData* UpgradesBalanceSheet::GetUpgradeBalanceSheetData(std::string_view upgradeId) const {
    const UpgradeValuesRow* row = rows.Find(upgradeId);
    if (!row) DebugManager::LogError(Concat("Couldn't find ", upgradeId, " in Upgrades Balance Sheet", Place()));
    return row;
}

std::vector<std::string> UpgradesBalanceSheet::GetUpgradeValuesForLevel(std::string_view upgradeId,
                                                                        int levelIndex) const {
    const UpgradeValuesRow* row = GetUpgradeBalanceSheetData(upgradeId);
    if (!row) return {};
    // An index outside 0 to 2 is reported here and then still passed to FieldAt as it is.
    if (levelIndex < 0 || levelIndex >= std::ssize(VALUES))
        DebugManager::LogError(Concat("Invalid level ", levelIndex, Place(row->sheetRow)));
    return FieldAt(*row, VALUES, levelIndex);
}

std::string UpgradesBalanceSheet::GetUpgradeDescription(std::string_view upgradeId, int levelIndex) const {
    const UpgradeValuesRow* row = GetUpgradeBalanceSheetData(upgradeId);
    // An unknown id gives an empty text. The result is a copy, independent of the row.
    return row ? row->DescForLevel(levelIndex) : "";
}
