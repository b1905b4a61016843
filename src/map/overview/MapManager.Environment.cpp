/*
 * Chooses which look of the map is seen, and fades between them. InitEnviroment puts up the first
 * environment and then that of the level chosen by LevelOfEnvironment. Later changes pass through
 * ShowEnvironmentOf, which takes the name from the level's sheet row, or straight through
 * ChangeEnvironment, which updates the menu's current name and the popup and sends a fade to each
 * environment.
 */
#include "map/overview/MapManager.h"

#include "core/C.h"
#include "core/M.h"
#include "data/profile/ProfileContent.h"
#include "engine/widgets/Image.h"
#include "map/overview/EnvironmentPopup.h"
#include "map/overview/LevelMenuEnvironment.h"
#include "map/overview/MapMenu.h"
#include "map/overview/Route.h"
#include "ui/UIManager.h"

namespace {

// The level by which the environment is chosen when the map is shown. After a level the map begins as it was left, so
// that the player sees it change.
std::string LevelOfEnvironment() {
    PlayerProfile& profile = *M::PP();
    if (Route::CameFromLevel()) return Route::PlayedLevel();
    if (!Route::GoesByEpisode()) return profile.GetNextLevel();
    const std::string episode = profile.GetCurrentEpisodeName(), last = profile.GetLastPlayedLevel();
    // A last played level of another episode must not decide the look of this one.
    return PlayerProfile::IsEpisodeContainsLevel(episode, last) ? last : profile.GetLastLevelUnlockedOnEpisode(episode);
}

}  // namespace

void MapManager::InitEnviroment() {
    // With the empty entries gone, front() can be used here and in GetEnvironment.
    std::erase(enviroments, nullptr);
    if (enviroments.empty()) return;
    M::UI()->enviroPopup->Open();
    // This one stays if the level has no row or names no environment.
    ChangeEnvironment(enviroments.front()->object->name, "", true);
    ShowEnvironmentOf(LevelOfEnvironment(), true);
}

void MapManager::ShowEnvironmentOf(std::string_view levelName, bool instant) {
    if (const LevelSheetData* const row = ProfileContent::LevelRows().Find(levelName))
        ChangeEnvironment(row->enviroBefore, row->enviroLabel, instant);
}

void MapManager::ChangeEnvironment(const std::string& enviroName, const std::string& enviroLabel, bool instant) {
    const LevelMenuEnvironment* const shown = C::IF_SHOW_ENVIRONMENT ? GetEnvironment(enviroName) : nullptr;
    if (!shown) return;
    const float seconds = instant ? 0 : enviromentFadeTime;
    // The name of the environment found, not the one asked for: an unknown name yields the first
    // in the list.
    M::UI()->mapMenu->currentEnviroName = shown->object->name;
    M::UI()->enviroPopup->DisplayEnvironement(*shown, seconds, enviroLabel);
    for (LevelMenuEnvironment* environment : enviroments)
        if (environment) environment->Fade(environment == shown, seconds);
}

void MapManager::StopCurrentEnvironmentChange() {
    for (LevelMenuEnvironment* environment : enviroments)
        if (environment) environment->StopFading();
}

void MapManager::OnChapterChanged(Asset<Sprite> picture) { mapBackground->sprite = std::move(picture); }

LevelMenuEnvironment* MapManager::GetEnvironment(std::string_view name) const {
    if (name.empty() || enviroments.empty()) return nullptr;
    for (LevelMenuEnvironment* environment : enviroments)
        if (environment && environment->object->name == name) return environment;
    return enviroments.front();
}
