/*
 * Adds up stars level by level from the save, while the crowns come ready counted from the
 * profile.
 */
#include "map/chapters/EpisodeCounts.h"

#include "core/M.h"
#include "data/profile/LevelData.h"
#include "engine/base/Strings.h"
#include "level/LevelManager.h"

std::string EpisodeCounts::Count::Text() const { return Concat(held, '/', max); }

EpisodeCounts EpisodeCounts::Of(std::string_view episodeId) {
    const PlayerProfile::Crowns crowns = M::PP()->GetCrownsCountForEpisode(episodeId);
    EpisodeCounts counts{.stars = {}, .crowns = {crowns.held, crowns.max}};
    for (const std::string& levelId : PlayerProfile::GetEpisodeLevels(episodeId)) {
        const auto level = M::PP()->GetLevelData(levelId);
        if (!level || LevelManager::GetLevelType(levelId) != LevelManager::LevelType::Gameplay) continue;
        counts.stars.max += std::ssize(level->stars);
        // A star entry of zero or more is held, a negative one is not: entries 0, 3 and -1 add 3
        // to max and 2 to held.
        counts.stars.held += std::ranges::count_if(level->stars, [](int star) { return star >= 0; });
    }
    return counts;
}
