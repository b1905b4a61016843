/*
 * Filters the level sheet down to the playable levels and places the player among them. RowOf is
 * the filter that Levels and PlayedLevel rest on, and OpenTheWay corrects the profile from the
 * resulting list.
 */
#include "map/overview/Route.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/LevelData.h"
#include "data/profile/ProfileContent.h"
#include "level/LevelManager.h"

const LevelSheetData* Route::RowOf(std::string_view levelId) {
    const LevelSheetData* const row = ProfileContent::LevelRows().Find(levelId);
    if (!row || row->type == C::CUTSCENE_TAG) return nullptr;
    return (row->type == C::MULTIPLAYER_LEVEL_TAG) == ProfileContent::IsMultiplayer() ? row : nullptr;
}

std::vector<std::string> Route::Levels() {
    std::vector<std::string> levels = ProfileContent::LevelRows().Keys();
    std::erase_if(levels, [](const std::string& id) { return !RowOf(id); });
    return levels;
}

void Route::OpenTheWay() {
    PlayerProfile& profile = *M::PP();
    const std::vector<std::string> levels = Levels();
    if (levels.empty()) return;

    // A saved level that is not in the list starts the search at the first. With A and B completed
    // and C not, a saved A gives C; the last level is kept even when completed.
    auto next = std::ranges::find(levels, profile.GetNextLevel());
    if (next == levels.end()) next = levels.begin();
    while (next + 1 != levels.end() && profile.IsLevelCompleted(*next)) ++next;

    // The range includes next itself, so the list must not be empty here.
    for (auto id = levels.begin(); id <= next; ++id) {
        const auto saved = profile.GetLevelData(*id);
        if (saved && !saved->unlocked) saved->unlocked = saved->unlockAnimationPlayed = true;
    }
    profile.SetCurrentLevel(*next);
}

bool Route::CameFromLevel() {
    return M::MM()->GetSourceContentType() == ContentType::GamePlay && !M::LM()->ThisRun().cutsceneOnJournal;
}

std::string Route::PlayedLevel() {
    const LevelManager& last = *M::LM();
    return RowOf(last.levelId) && !last.ThisRun().cutsceneOnJournal ? last.levelId : M::PP()->GetNextLevel();
}

bool Route::GoesByEpisode() { return C::IF_ENABLE_FREE_TO_PLAY && !ProfileContent::IsMultiplayer(); }
