#include "core/MainManager.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/DownloadManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Strings.h"
#include "input/tutorials/TutorialManager.h"
#include "level/LevelManager.h"
#include "ui/UIManager.h"
#include "ui/menus/MainMenu.h"

namespace {

void AnnounceCredits(ContentType content, ContentType source) {
    if (content == ContentType::CutsceneCredits) M::EM()->OnCreditsStarted(source == ContentType::CutsceneOutro);
    if (source == ContentType::CutsceneCredits) M::EM()->OnCreditsFinished();
}

void SaveProfile(ContentType content, ContentType source) {
    const bool leavesCollectibles = content == ContentType::MapMenu && source == ContentType::Collectibles;
    if (content == ContentType::MainMenu || leavesCollectibles) return M::PP()->ForcedSave();
    M::PP()->Save();
}

}  // namespace

void MainManager::PlayContent(ContentType content, ContentType sourceContent, bool useFade) {
    if (_isLoadingScene) return;
    _contentType = content;
    if (const auto level = M::LM()) level->ForceTimelineFinish();
    if (const auto ui = M::UI()) ui->CloseOpenPopups();
    M::TutorialManager()->ForceFinishCurrentTutorial();
    if (_isLoadingScene) return;  // a popup played another content as it closed

    const bool showsScore = content == ContentType::MapMenu && sourceContent == ContentType::GamePlay;
    if (!showsScore) LevelManager::currentLevelScoreAnimationData.Reset();
    ClearTimeFlags();
    TimeScaleUpdate();
    AnnounceCredits(content, sourceContent);
    SaveProfile(content, sourceContent);
    StartRoutine(LoadGame(sourceContent, useFade));
}

void MainManager::PlayContent(ContentType content, ContentType sourceContent, std::string level, bool onReplayable) {
    SetLevelID(level);
    currentLevelStageReplayable = onReplayable;
    PlayContent(content, sourceContent);
}

bool MainManager::IsBetweenContents() const { return _isLoadingScene || M::UI()->mainMenu->IsInTransition(); }

void MainManager::PlayNextContent() {
    ContentType next = ContentType::MainMenu;
    if (!_startingContentQueue.empty()) {
        next = _startingContentQueue.front();
        _startingContentQueue.pop_front();
    }
    if (next == ContentType::GamePlay) SetLevelID(M::PP()->GetNextLevel());
    if (next != ContentType::SplashScreen) splashScreenContentPackage = nullptr;
    PlayContent(next, _contentType);
}

void MainManager::PlayNewProfile() {
    _startingContentQueue = {ContentType::CutsceneIntro, ContentType::MainMenu};
    PlayNextContent();
}

void MainManager::PlayLevel(std::string level, TimelineType timelineToFinishAfter, bool onReplayable) {
    if (M::DWM()->HasAssetsForLevel(level)) {
        DebugManager::Log("Has required assets");
        M::DWM()->BringEpisode(PlayerProfile::GetEpisodeIdFromLevelName(level), [=, this, content = _contentType] {
            if (_contentType != content) return;  // the player has gone elsewhere meanwhile
            M::LM()->timelineTypeToFinishAfter = timelineToFinishAfter;
            PlayContent(ContentType::GamePlay, _contentType, level, onReplayable);
        });
    } else {
        DebugManager::Log("Handling download");
        M::DWM()->HandleDownload();
    }
    if (!M::LM()->cutsceneOnJournal) M::PP()->SetLastPlayedLevel(level);
}

void MainManager::PlayCurrentLevel() {
    M::LM()->cutsceneOnJournal = false;
    PlayLevel(M::PP()->GetNextLevel());
}

void MainManager::PlayActiveLevel() { PlayContent(ContentType::GamePlay, _contentType); }

// In free-to-play the last level can be won without being completed, and its own last scene is still to come then.
void MainManager::PlayContentAfterLevel() {
    const bool gameIsOver = _levelID == M::PP()->GetSingleplayerLastLevel() && M::PP()->IsLevelCompleted(_levelID) &&
                            M::LM()->timelineTypeToFinishAfter == TimelineType::Summary;
    PlayContent(gameIsOver ? ContentType::CutsceneOutro : ContentType::MapMenu, _contentType);
}

void MainManager::PlayContentAfterCutscene() {
    const ContentType menu = M::UI()->preservedPopup ? ContentType::MapMenu : ContentType::MainMenu;
    if (_levelID == INTRO_LEVEL_ID) return PlayContent(menu, ContentType::CutsceneIntro);
    if (_levelID == OUTRO_LEVEL_ID) return PlayContent(ContentType::CutsceneCredits, ContentType::CutsceneOutro);
    if (_levelID == CREDITS_LEVEL_ID) return PlayContent(menu, ContentType::CutsceneCredits);
    DebugManager::PromptWarning(Concat("Playing default content after cutscene: ", _levelID));
    PlayContent(ContentType::MainMenu, ContentType::CutsceneIntro);
}

void MainManager::ReplayContent() {
    M::LM()->ClearCurrentGameplay();
    PlayContent(_contentType, _contentType, _levelID, currentLevelStageReplayable);
}

void MainManager::ReplayWithReload() { StartRoutine(ReloadAndReplay()); }

Routine MainManager::ReloadAndReplay() {
    co_await LoadMainSheets();
    PlayContent(_contentType, _contentType);
}

void MainManager::SetLevelStageReplayable(bool replayable) {
    currentLevelStageReplayable = replayable;
    if (!replayable) return;
    M::LM()->targetTimelineType = TimelineType::Gameplay;
    M::LM()->onCutsceneSkip = true;
}
