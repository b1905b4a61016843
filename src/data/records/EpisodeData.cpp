/*
 * Enters the fields of an episode record, from its id to its coming-soon flag, in the engine's
 * class table.
 */
#include "data/records/EpisodeData.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

void EpisodeData::Describe(Class<EpisodeData>& table) {
    table.Field<&EpisodeData::id>();
    table.Field<&EpisodeData::displayName>();
    table.Field<&EpisodeData::icon>();
    table.Field<&EpisodeData::comingSoon>();
}
