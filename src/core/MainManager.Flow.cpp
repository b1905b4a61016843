/*
 * Chooses the content to play next and starts its loading. The changes made here all end in the
 * first PlayContent, which refuses while a load is running, ends what is open, saves the profile
 * and starts LoadGame. The other methods work out the content, its source and, for a level, the
 * run that LevelManager must know before the load begins, since the loading code reads it.
 */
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

// The flag tells whether the credits follow the outro: going from CutsceneOutro to CutsceneCredits
// reports true, and going on from there to a menu reports the end.
void AnnounceCredits(ContentType content, ContentType source) {
    if (content == ContentType::CutsceneCredits) M::EM()->OnCreditsStarted(source == ContentType::CutsceneOutro);
    if (source == ContentType::CutsceneCredits) M::EM()->OnCreditsFinished();
}

void SaveProfile(ContentType content, ContentType source) {
    // Reaching the main menu, or the map from the collectibles, forces the save. Other changes use
    // the ordinary one.
    const bool leavesCollectibles = content == ContentType::MapMenu && source == ContentType::Collectibles;
    if (content == ContentType::MainMenu || leavesCollectibles) return M::PP()->ForcedSave();
    M::PP()->Save();
}

}  // namespace

void MainManager::PlayContent(ContentType content, ContentType sourceContent, bool useFade) {
    if (_isLoadingScene) return;
    // Set before the popups close, so whatever they set off on closing already sees the new
    // content.
    _contentType = content;
    if (const auto level = M::LM()) level->ForceTimelineFinish();
    if (const auto ui = M::UI()) ui->CloseOpenPopups();
    M::TutorialManager()->ForceFinishCurrentTutorial();
    if (_isLoadingScene) return;  // a popup played another content as it closed

    // Only the way from gameplay to the map keeps the score data. Any other change resets it, or
    // an old score would still be there on a later visit to the map.
    const bool showsScore = content == ContentType::MapMenu && sourceContent == ContentType::GamePlay;
    if (!showsScore) LevelManager::currentLevelScoreAnimationData.Reset();
    ClearTimeFlags();
    TimeScaleUpdate();
    AnnounceCredits(content, sourceContent);
    SaveProfile(content, sourceContent);
    // LoadGame raises _isLoadingScene as its first step, which is what the checks above look at.
    StartRoutine(LoadGame(sourceContent, useFade));
}

void MainManager::PlayContent(ContentType content, ContentType sourceContent, LevelStart start) {
    SetLevelID(start.level);
    // The call at the end checks this too, but by then BeginRun would have replaced the run of the
    // level that is loading.
    if (_isLoadingScene) return;
    if (start.difficulty != LevelStart::KEEP_DIFFICULTY) M::PP()->SetCurrentDifficulty(start.difficulty);
    M::LM()->BeginRun(std::move(start));
    PlayContent(content, sourceContent);
}

bool MainManager::IsBetweenContents() const { return _isLoadingScene || M::UI()->mainMenu->IsInTransition(); }

void MainManager::PlayNextContent() {
    ContentType next = ContentType::MainMenu;
    if (!_startingContentQueue.empty()) {
        next = _startingContentQueue.front();
        _startingContentQueue.pop_front();
    }
    // The splash screen's package is held only for as long as the splash screen comes next.
    if (next != ContentType::SplashScreen) splashScreenContentPackage = nullptr;
    // Gameplay needs a run, so it takes the overload that begins one.
    if (next == ContentType::GamePlay) return PlayContent(next, _contentType, {.level = M::PP()->GetNextLevel()});
    PlayContent(next, _contentType);
}

void MainManager::PlayNewProfile() {
    // Replaces whatever was queued. The intro is taken off and played at once, and MainMenu waits
    // for the next call of PlayNextContent.
    _startingContentQueue = {ContentType::CutsceneIntro, ContentType::MainMenu};
    PlayNextContent();
}

void MainManager::PlayLevel(const LevelStart& start) {
    if (M::DWM()->HasAssetsForLevel(start.level)) {
        DebugManager::Log("Has required assets");
        const std::string episode = PlayerProfile::GetEpisodeIdFromLevelName(start.level);
        // The callback may run after this method has returned, so start, a reference here, is
        // captured by copy along with the content of this moment.
        M::DWM()->BringEpisode(episode, [=, this, content = _contentType] {
            if (_contentType != content) return;  // the player has gone elsewhere meanwhile
            PlayContent(ContentType::GamePlay, _contentType, start);
        });
    } else {
        DebugManager::Log("Handling download");
        M::DWM()->HandleDownload();
    }
    // Noted even when the level still has to be downloaded. A cutscene watched from the journal
    // doesn't count as the last level played.
    if (!start.cutsceneOnJournal) M::PP()->SetLastPlayedLevel(start.level);
}

void MainManager::PlayCurrentLevel() { PlayLevel(M::PP()->GetNextLevel()); }

// In free-to-play the last level can be won without being completed, and its own last scene is still to come then.
void MainManager::PlayContentAfterLevel() {
    const bool gameIsOver = _levelID == M::PP()->GetSingleplayerLastLevel() && M::PP()->IsLevelCompleted(_levelID) &&
                            M::LM()->ThisRun().timelineTypeToFinishAfter == TimelineType::Summary;
    PlayContent(gameIsOver ? ContentType::CutsceneOutro : ContentType::MapMenu, _contentType);
}

void MainManager::PlayContentAfterCutscene() {
    // A popup that was preserved sends the player back to the map instead of the main menu.
    const ContentType menu = M::UI()->preservedPopup ? ContentType::MapMenu : ContentType::MainMenu;
    // The level ID tells which cutscene has ended, not _contentType: LoadOutro can play the
    // credits level while the content is still CutsceneOutro. That case goes to the menu, and the
    // credits aren't shown twice.
    if (_levelID == INTRO_LEVEL_ID) return PlayContent(menu, ContentType::CutsceneIntro);
    if (_levelID == OUTRO_LEVEL_ID) return PlayContent(ContentType::CutsceneCredits, ContentType::CutsceneOutro);
    if (_levelID == CREDITS_LEVEL_ID) return PlayContent(menu, ContentType::CutsceneCredits);
    DebugManager::PromptWarning(Concat("Playing default content after cutscene: ", _levelID));
    PlayContent(ContentType::MainMenu, ContentType::CutsceneIntro);
}

void MainManager::PlayActiveLevel(TimelineType from) {
    PlayContent(ContentType::GamePlay, _contentType, M::LM()->ThisRun().From(from));
}

void MainManager::ReplayContent(TimelineType from) {
    // The run is read after this, so clearing the gameplay has to leave the run's own data alone.
    M::LM()->ClearCurrentGameplay();
    PlayContent(_contentType, _contentType, M::LM()->ThisRun().From(from));
}

void MainManager::ReplayWithReload() { StartRoutine(ReloadAndReplay()); }

Routine MainManager::ReloadAndReplay() {
    // Only the main sheets need reading here, as LoadLocation loads the level sheets each time.
    co_await LoadMainSheets();
    PlayContent(_contentType, _contentType, M::LM()->ThisRun().From(TimelineType::None));
}
