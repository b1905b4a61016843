/*
 * Fills a season's title page from its record and the player's progress, and can be run again when
 * that progress changes.
 */
#include "map/chapters/SeasonPanel.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "map/chapters/ChapterPanel.h"
#include "ui/widgets/Text.h"

template class Registered<SeasonPanel>;

void SeasonPanel::Describe(Class<SeasonPanel>& table) {
    table.Field<&SeasonPanel::main>();
    table.Field<&SeasonPanel::title>();
    table.Field<&SeasonPanel::subtitle>();
}

void SeasonPanel::Init(const SeasonData& season) {
    // Seasons are compared by number: if the last unlocked one is 2, then 1 and 2 are reached and
    // 3 is not.
    const bool isReached = PlayerProfile::GetSeasonNumberFromName(M::PP()->GetLastUnlockedSeason()) >=
                           PlayerProfile::GetSeasonNumberFromName(season.id);
    // Kept because ChapterPopup uses it as its heading.
    displayName = season.displayName;
    title->SetKey(displayName);
    subtitle->SetKey(isReached ? season.subtitle : "ui_chapter_coming_soon_subtitle");
    main->sprite = isReached ? season.icon : MainManager::Config->defaultLockedSeasonSprite;
}
