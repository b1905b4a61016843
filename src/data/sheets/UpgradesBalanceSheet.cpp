/*
 * Loads the values and descriptions for three levels of each upgrade and hands them out by id and
 * level index. COLUMNS tells the table reader which field a column fills, its first entry being
 * the key. VALUES and DESCRIPTIONS list the same fields by level, so that FieldAt can pick one by
 * an index from 0.
 */
#include "data/sheets/UpgradesBalanceSheet.h"

#include "core/debug/DebugManager.h"
#include "engine/base/Strings.h"

namespace {

using namespace ColumnRule;
using Row = UpgradesBalanceSheetData;

// No column is optional: a row that ends before "#descLevel3" is dropped. The values are lists,
// and a missing cell there does not cost the row.
constexpr UpgradesBalanceSheet::Column COLUMNS[] = {
    {"#upgradeId", &Row::upgradeId},
    {"#valuesLevel1", &Row::valuesLevel1, NUMBER},
    {"#valuesLevel2", &Row::valuesLevel2, NUMBER},
    {"#valuesLevel3", &Row::valuesLevel3, NUMBER},
    {"#descLevel1", &Row::descLevel1},
    {"#descLevel2", &Row::descLevel2},
    {"#descLevel3", &Row::descLevel3},
};

constexpr std::vector<std::string> Row::*VALUES[] = {&Row::valuesLevel1, &Row::valuesLevel2, &Row::valuesLevel3};
constexpr std::string Row::*DESCRIPTIONS[] = {&Row::descLevel1, &Row::descLevel2, &Row::descLevel3};

}  // namespace

const std::string& UpgradesBalanceSheetData::DescForLevel(int levelIndex) const {
    return FieldAt(*this, DESCRIPTIONS, levelIndex);
}

UpgradesBalanceSheet::UpgradesBalanceSheet(std::string_view document, std::string sheetName)
    : TableSheet(std::move(sheetName), "UpgradeBalanceSheet", COLUMNS) {
    SheetReader::LoadSheet(document, *this);
    // This has to follow the load, and stays quiet when a missing column or a lost row was already
    // told.
    if (IsSilentlyEmpty()) Tell(Report::Warning, "Unable to read data from Upgrades Balance Sheet" + Place());
}

const UpgradesBalanceSheetData* UpgradesBalanceSheet::GetUpgradeBalanceSheetData(std::string_view upgradeId) const {
    const Row* row = rows.Find(upgradeId);
    // This does not go through Tell, so an unknown id is logged at each call.
    if (!row) DebugManager::LogError(Concat("Couldn't find ", upgradeId, " in Upgrades Balance Sheet", Place()));
    return row;
}

std::vector<std::string> UpgradesBalanceSheet::GetUpgradeValuesForLevel(std::string_view upgradeId,
                                                                        int levelIndex) const {
    const Row* row = GetUpgradeBalanceSheetData(upgradeId);
    if (!row) return {};
    // The test serves the message alone. Index 2 is the last level, and for 3 FieldAt still
    // returns an empty list.
    if (levelIndex < 0 || levelIndex >= std::ssize(VALUES))
        DebugManager::LogError(Concat("Invalid level ", levelIndex, Place(row->sheetRow)));
    return FieldAt(*row, VALUES, levelIndex);
}

std::string UpgradesBalanceSheet::GetUpgradeDescription(std::string_view upgradeId, int levelIndex) const {
    const Row* row = GetUpgradeBalanceSheetData(upgradeId);
    return row ? row->DescForLevel(levelIndex) : "";
}
