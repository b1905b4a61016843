#include "data/records/EpisodeData.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

void EpisodeData::Describe(Class<EpisodeData>& table) {
    table.Field("id", &EpisodeData::id);
    table.Field("displayName", &EpisodeData::displayName);
    table.Field("icon", &EpisodeData::icon);
    table.Field("comingSoon", &EpisodeData::comingSoon);
}
