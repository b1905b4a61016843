#include "map/journal/StoryScene.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "ui/UIManager.h"

bool StoryScene::IsCutscene() const {
    return levelId == MainManager::INTRO_LEVEL_ID || levelId == MainManager::OUTRO_LEVEL_ID;
}

// The ending also waits for whoever left the game before it began.
bool StoryScene::CanBeReplayed() const {
    if (levelId == MainManager::OUTRO_LEVEL_ID && M::PP()->IsLevelCompleted(M::PP()->GetSingleplayerLastLevel()))
        return true;
    return M::PP()->GetWatchedState(levelId, part) > 0 && (IsCutscene() || M::PP()->IsLevelUnlocked(levelId));
}

bool StoryScene::WasWatchedToTheEnd() const { return M::PP()->GetWatchedState(levelId, part) > 1; }

// Where the level has to be downloaded first, the map stays.
void StoryScene::PlayTimeline(Popup* from, bool cutsceneOnJournal) const {
    if (M::MM()->IsLoadingScene()) return;
    const StoryScene scene = *this;  // whose owner may go as its popup closes
    M::EM()->OnScenePlayedFromPreviewPopup(scene.levelId, scene.part);
    M::UI()->PreservePopup(from);
    M::MM()->PlayLevel({.level = scene.levelId,
                        .targetTimelineType = scene.part,
                        .timelineTypeToFinishAfter = scene.part,
                        .cutsceneOnJournal = cutsceneOnJournal});
    if (!M::MM()->IsLoadingScene()) M::UI()->PreservePopup(nullptr);
}
