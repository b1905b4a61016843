/*
 * Enters the store ids, the description and the icon of the earlier game's panel in the engine's
 * class table.
 */
#include "data/records/PreviouslyGameData.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

void PreviouslyGameData::Describe(Class<PreviouslyGameData>& table) {
    table.Field<&PreviouslyGameData::androidGameStoreID>();
    table.Field<&PreviouslyGameData::iosGameStoreID>();
    table.Field<&PreviouslyGameData::displayDescription>();
    table.Field<&PreviouslyGameData::icon>();
}
