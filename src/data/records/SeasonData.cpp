/*
 * Enters the fields of a season record in the engine's class table: its texts and icon, its
 * episodes, and the names of its document and worksheets.
 */
#include "data/records/SeasonData.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

void SeasonData::Describe(Class<SeasonData>& table) {
    table.Field<&SeasonData::id>();
    table.Field<&SeasonData::displayName>();
    table.Field<&SeasonData::subtitle>();
    table.Field<&SeasonData::icon>();
    // Holds references to episode assets, whose own fields EpisodeData describes.
    table.Field<&SeasonData::episodes>();
    table.Field<&SeasonData::mainDocument>();
    table.Field<&SeasonData::mainWorksheet>();
    table.Field<&SeasonData::levelsWorksheet>();
    table.Field<&SeasonData::chaptersWorksheet>();
    table.Field<&SeasonData::balanceWorksheet>();
    table.Field<&SeasonData::economyWorksheet>();
    table.Field<&SeasonData::upgradesWorksheet>();
    table.Field<&SeasonData::upgradesBalanceWorksheet>();
}
