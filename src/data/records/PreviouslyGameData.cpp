#include "data/records/PreviouslyGameData.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

void PreviouslyGameData::Describe(Class<PreviouslyGameData>& table) {
    table.Field("androidGameStoreID", &PreviouslyGameData::androidGameStoreID);
    table.Field("iosGameStoreID", &PreviouslyGameData::iosGameStoreID);
    table.Field("displayDescription", &PreviouslyGameData::displayDescription);
    table.Field("icon", &PreviouslyGameData::icon);
}
