#include "data/records/SeasonData.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

void SeasonData::Describe(Class<SeasonData>& table) {
    table.Field("id", &SeasonData::id);
    table.Field("displayName", &SeasonData::displayName);
    table.Field("subtitle", &SeasonData::subtitle);
    table.Field("icon", &SeasonData::icon);
    table.Field("episodes", &SeasonData::episodes);
    table.Field("mainDocument", &SeasonData::mainDocument);
    table.Field("mainWorksheet", &SeasonData::mainWorksheet);
    table.Field("levelsWorksheet", &SeasonData::levelsWorksheet);
    table.Field("chaptersWorksheet", &SeasonData::chaptersWorksheet);
    table.Field("balanceWorksheet", &SeasonData::balanceWorksheet);
    table.Field("economyWorksheet", &SeasonData::economyWorksheet);
    table.Field("upgradesWorksheet", &SeasonData::upgradesWorksheet);
    table.Field("upgradesBalanceWorksheet", &SeasonData::upgradesBalanceWorksheet);
}
