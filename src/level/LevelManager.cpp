#include "level/LevelManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/profile/LevelData.h"
#include "data/sheets/LevelSheet.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "input/InputManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/themes/ThemeManager.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/TimelineSheet.h"
#include "ui/UIManager.h"

template class Registered<LevelManager>;

namespace {

TimelineType After(TimelineType type) { return TimelineType{static_cast<int>(type) + 1}; }

}  // namespace

LevelManager::LevelType LevelManager::GetLevelType(std::string_view levelId) {
    const LevelSheetData* const row = M::MM()->levelSheet->rows.Find(levelId);
    if (row && row->type == C::MYSTERY_LOCATION_TAG) return LevelType::MysteryLocation;
    if (row && row->type == C::CUTSCENE_TAG) return LevelType::Cutscene;
    return LevelType::Gameplay;
}

bool LevelManager::IsSheetValid(const TimelineSheet* sheet) { return sheet && !sheet->data.empty(); }

const TimelineSheet* LevelManager::GetTimelineSheet(TimelineType type) const {
    if (type == TimelineType::Intro) return M::MM()->introSheet.get();
    if (type == TimelineType::Gameplay) return M::MM()->gameplaySheet.get();
    return type == TimelineType::Outro ? M::MM()->outroSheet.get() : nullptr;
}

Ref<MinigameTimeManagement> LevelManager::MainGameplay() {
    if (!_mainGameplay) _mainGameplay = Scenes::Find<MinigameTimeManagement>();
    return _mainGameplay;
}

void LevelManager::UpdateData(const std::vector<Asset<Template>>& actors) {
    levelId = M::MM()->LevelID();
    _actorTemplates.clear();
    for (const Asset<Template>& actor : actors) _actorTemplates[actor->Root()->name] = actor;
    SelectFirstTimeline();
}

void LevelManager::SelectFirstTimeline() {
    for (const TimelineType type : {TimelineType::Intro, TimelineType::Gameplay, TimelineType::Outro}) {
        _nextTimelineType = type;
        if (IsSheetValid(GetTimelineSheet(type))) return;
        DebugManager::LogWarning(Concat("Could not read Sheet: ", EnumName(type), " for level: ", levelId));
    }
    _nextTimelineType = TimelineType::None;
    DebugManager::PromptWarning(Concat("Level ", levelId, " has no script, and is passed over"));
}

void LevelManager::Init(const LevelSheetData& row) {
    levelData = std::make_shared<LevelSheetData>(row);
    const MainManager& main = *M::MM();
    M::TM()->SetCurrentTheme(main.GetContentType(), main.LocationNo(), main.LevelNo(), main.LevelLetter(), -1);
    StartLevel();
}

void LevelManager::SoftRestart(TimelineType targetTimeline) {
    ClearCurrentGameplay();
    _nextTimelineType = TimelineType::Intro;
    targetTimelineType = targetTimeline;
    StartLevel();
}

void LevelManager::Restart(bool removeHeartIfF2P) {
    coinsEarned = {};
    if (currGameplay && currGameplay != MainGameplay().Get()) currGameplay->OnMinigameFinish(true);
    if (currGameplay) currGameplay->Clear();
    M::MM()->PlayActiveLevel();
    if (removeHeartIfF2P && !cutsceneOnJournal) M::PP()->RemoveLife();
    M::EM()->OnLevelRestarted(levelId, removeHeartIfF2P);
}

void LevelManager::BackToMainMenu() {
    M::MM()->PlayContent(ContentType::MapMenu, M::MM()->GetContentType());
    if (!cutsceneOnJournal) M::PP()->RemoveLife();
}

void LevelManager::StartLevel() {
    Clear(true);
    const bool isCutscene = GetLevelType(levelId) == LevelType::Cutscene;
    if (!isCutscene) UnlockInProfile();
    replayingLevelF2P =
        !isCutscene && levelData->IsReplayable() && M::PP()->GetCurrentDifficulty() == C::REPLAYABLE_DIFFICULTY;
    currGameplay = MainGameplay();
    if (currGameplay) currGameplay->Init();
    M::EM()->OnLevelStarted(levelId);
    StartNextTimeline();
}

void LevelManager::UnlockInProfile() const {
    PlayerProfile& profile = *M::PP();
    if (const auto saved = profile.GetLevelData(levelId)) saved->unlocked = saved->unlockAnimationPlayed = true;
    if (C::IF_ENABLE_FREE_TO_PLAY) DebugManager::UnlockLevelEpisode(levelId);
    profile.SetCurrentEpisode(PlayerProfile::GetEpisodeIdFromLevelName(levelId));
    profile.SetLastPlayedLevel(levelId);
}

void LevelManager::StartNextTimeline() {
    DestroyTimeline();
    M::UI()->UnlockCurtain();
    if (_nextTimelineType > timelineTypeToFinishAfter) _nextTimelineType = TimelineType::None;
    if (_nextTimelineType == TimelineType::Intro) return StartIntro();
    if (_nextTimelineType == TimelineType::Gameplay) return StartGameplay();
    if (_nextTimelineType == TimelineType::Outro) return StartOutro();
    StartRoutine(FinishLevel());
}

void LevelManager::StartIntro() {
    if (IsSheetValid(GetTimelineSheet(TimelineType::Intro))) {
        StartRoutine(StartCurrentTimeline());
        return;
    }
    DebugManager::PromptWarning(Concat("Could not read Intro Sheet for level: ", levelId));
    _nextTimelineType = TimelineType::Gameplay;
    StartNextTimeline();
}

void LevelManager::StartGameplay() {
    if (IsSheetValid(GetTimelineSheet(TimelineType::Gameplay))) {
        _gameplayStarted = true;
        StartRoutine(StartCurrentTimeline());
        return;
    }
    CompleteLevel(levelId, !C::IF_ENABLE_FREE_TO_PLAY && GetLevelType(levelId) == LevelType::MysteryLocation);
    DebugManager::LogWarning(Concat("Could not read Gameplay Sheet for level: ", levelId));
    _nextTimelineType = TimelineType::Outro;
    StartNextTimeline();
}

// In free-to-play the story goes on only on a difficulty that has the side objective.
void LevelManager::StartOutro() {
    const bool isDue = std::exchange(_forceOutro, false) || !_gameplayStarted ||
                       levelData->HasObjectiveOnDifficulty(M::PP()->GetCurrentDifficulty());
    if (_gameplayStarted) CompleteLevel(levelId, false);

    const bool hasOutro = IsSheetValid(GetTimelineSheet(TimelineType::Outro));
    if (hasOutro && isDue && (!_gameplayStarted || IsLevelCompleted())) {
        StartRoutine(StartCurrentTimeline());
        return;
    }
    if (!hasOutro) DebugManager::LogWarning(Concat("Could not read Outro Sheet for level: ", levelId));
    _nextTimelineType = TimelineType::Summary;
    StartNextTimeline();
}

Routine LevelManager::StartCurrentTimeline() {
    co_await NextFrame();
    const TimelineType type = _nextTimelineType;
    _nextTimelineType = After(type);
    currentTimeline = object->Add<Timeline>();
    currentTimeline->type = type;
    currentTimeline->Init(*GetTimelineSheet(type));
    if (type < targetTimelineType) {  // a target that the level lacks must not cost it the parts after it
        SkipCurrentTimeline(true, true);
        co_return;
    }

    M::IN()->controlAllowed = type == TimelineType::Gameplay && !M::MM()->IsPaused();
    currentTimeline->Play(onCutsceneSkip);
    if (!cutsceneOnJournal) targetTimelineType = TimelineType::None;
    M::EM()->OnTimelineStarted(type, currentTimeline);
}

// A level with nothing to play comes here while the loader still runs, and the loader refuses the next content.
Routine LevelManager::FinishLevel() {
    _nextTimelineType = targetTimelineType = TimelineType::None;
    while (M::MM()->IsLoadingScene()) co_await NextFrame();
    M::EM()->OnLevelFinished(levelId);
    if (GetLevelType(levelId) == LevelType::Cutscene) {
        M::MM()->PlayContentAfterCutscene();
    } else {
        M::MM()->PlayContentAfterLevel();
    }
}

void LevelManager::SkipCurrentTimeline(bool startNextTimeline, bool) {
    const Ref<Timeline> timeline = currentTimeline;
    if (!timeline) return StartNextTimeline();
    M::EM()->OnTimelineSkipped(timeline->type, timeline, timeline->CurrentBlockIndex(),
                               levelData->HasObjectiveOnDifficulty(M::PP()->GetCurrentDifficulty()));
    if (timeline) timeline->SkipToBreak(startNextTimeline);
}

void LevelManager::PauseGame(bool unpause) {
    M::MM()->TimeScaleGameplayPause(!unpause);
    M::IN()->controlAllowed = unpause && (!currentTimeline || currentTimeline->type == TimelineType::Gameplay);
}

void LevelManager::CompleteLevel(const std::string& levelName, bool forceComplete) {
    if (_gameplayStarted) coinsEarned = M::PP()->HandleScore(levelId);
    M::PP()->CompleteLevel(levelName, forceComplete);
}

bool LevelManager::IsLevelCompleted() {
    const MinigameTimeManagement* const gameplay = MainGameplay();
    if (!gameplay) return false;
    const int goal = C::IF_ENABLE_FREE_TO_PLAY ? gameplay->star3Treshold : gameplay->star1Treshold;
    return gameplay->score >= goal && gameplay->IsSuccess();
}

// A row's hold on the curtain ends with its timeline; else nothing could uncover the next content.
void LevelManager::ForceTimelineFinish() {
    StopAllRoutines();
    if (currentTimeline) currentTimeline->ForceFinish();
    M::UI()->UnlockCurtain();
}

void LevelManager::Clear(bool resetTimeline) {
    if (resetTimeline) {
        ForceTimelineFinish();
        DestroyTimeline();
    }
    _gameplayStarted = false;
    if (currGameplay) currGameplay->Clear();
}

void LevelManager::ClearCurrentGameplay() {
    if (!currGameplay) return;
    coinsEarned = {};
    currGameplay->Clear();
}

void LevelManager::DestroyTimeline() {
    if (currentTimeline) currentTimeline->Destroy();
}
