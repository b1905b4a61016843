#pragma once

#include "data/records/EpisodeData.h"

// A season of episodes.
struct SeasonData {
    std::string id;                     // "tide_1": the number orders them
    std::string displayName, subtitle;  // text ids
    Asset<Sprite> icon;
    std::vector<Asset<EpisodeData>> episodes;  // in play order

    // Notes for designers: the game takes these names from the main configuration.
    std::string mainDocument, mainWorksheet, levelsWorksheet, chaptersWorksheet;
    std::string balanceWorksheet, economyWorksheet, upgradesWorksheet, upgradesBalanceWorksheet;

    static void Describe(Class<SeasonData>& table);
};
