#include "level/LevelManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/data/Class.h"
#include "input/InputManager.h"
#include "level/BoosterManager.h"
#include "level/LevelDisplay.h"
#include "level/MinigameTimeManagement.h"
#include "level/hints/HintManager.h"
#include "level/timeline/Timeline.h"
#include "map/results/SummaryPopup.h"
#include "map/results/SummaryPopupML.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "world/orders/OrderManager.h"

template class Registered<LevelManager>;

namespace {

constexpr auto HACK_AND_SLASH_TAG = "HnS";

TimelineType PartAfter(TimelineType type) { return TimelineType{static_cast<int>(type) + 1}; }

// An outro counts as skipped until it has been watched, so it is not lost on whoever leaves it, or the game, before.
void KeepInJournal(const std::string& levelId) {
    constexpr int SKIPPED = 1;
    if (M::PP()->GetWatchedState(levelId, TimelineType::Outro) == 0)
        M::PP()->SetCutsceneAsWatched(levelId, TimelineType::Outro, SKIPPED, 0);
}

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

TimelineType LevelManager::NextPart() const {
    return _currentTimelineType > _run.timelineTypeToFinishAfter ? TimelineType::None : _currentTimelineType;
}

void LevelManager::StartNextTimeline(bool afterSkip) {
    if (currentTimeline) {
        previousTimelineType = currentTimeline->type;
        _previousWasSkipped = afterSkip;
    }
    TidyUp();
    switch (NextPart()) {
        case TimelineType::Intro:
            return StartIntro();
        case TimelineType::Gameplay:
            return StartGameplay();
        case TimelineType::Outro:
            return StartOutro(afterSkip);
        case TimelineType::Summary:
            return ShowResult();
        case TimelineType::None:
            _nextStep = StartRoutine(FinishLevel());
    }
}

// A row's hold on the curtain ends with its script; else nothing could uncover what follows.
void LevelManager::TidyUp() {
    UIManager& ui = *M::UI();
    if (ui.bubbleCanvas) ui.bubbleCanvas->HideAllBubbles();
    for (Popup* popup : {ui.clickToContinuePopup, ui.clickToContinueTutorialPopup})
        if (popup) popup->Close(true);
    M::OM()->Init();
    M::HM()->Clear();
    if (currentTimeline) currentTimeline->Destroy();
    if (const IngameMenu* menu = LevelDisplay::Menu(); menu && menu->ingameBriefing) menu->ingameBriefing->Hide();
    ui.UnlockCurtain();
}

void LevelManager::StartIntro() {
    if (IsSheetValid(GetTimelineSheet(TimelineType::Intro))) {
        _nextStep = StartRoutine(StartCurrentTimeline(0));
        return;
    }
    DebugManager::PromptWarning(Concat("Could not read Intro Sheet for level: ", levelId));
    SetNextPart(TimelineType::Gameplay);
    StartNextTimeline();
}

void LevelManager::StartGameplay() {
    if (!IsSheetValid(GetTimelineSheet(TimelineType::Gameplay))) {
        CompleteLevel(levelId, !C::IF_ENABLE_FREE_TO_PLAY && GetLevelType(levelId) == LevelType::MysteryLocation);
        DebugManager::LogWarning(Concat("Could not read Gameplay Sheet for level: ", levelId));
        SetNextPart(TimelineType::Outro);
        return StartNextTimeline();
    }
    gameplayStarted = true;
    M::HM()->Init();
    const bool instant = previousTimelineType == TimelineType::None || _previousWasSkipped;
    if (IngameMenu* const menu = LevelDisplay::Menu()) menu->Guard([&] { menu->StartGameplay(instant); });
    MainGameplay()->OnStart();
    _nextStep = StartRoutine(StartCurrentTimeline(0));
}

// The outro has to be earned, and in free-to-play the story goes on only on a difficulty that has the side objective.
void LevelManager::StartOutro(bool afterSkip) {
    if (gameplayStarted) EndGameplay(afterSkip);
    const bool isForced = std::exchange(_forceOutro, false);
    const bool isEarned =
        !gameplayStarted || _run.cutsceneOnJournal || (IsLevelCompleted() && (HasObjective() || isForced));
    const float delay =
        gameplayStarted && GetLevelType(levelId) != LevelType::Cutscene ? MainGameplay()->GetGameplayEndDelay() : 0;

    const bool hasOutro = IsSheetValid(GetTimelineSheet(TimelineType::Outro));
    if (hasOutro && isEarned) {
        KeepInJournal(levelId);
        _nextStep = StartRoutine(StartCurrentTimeline(delay));
        return;
    }
    if (!hasOutro) DebugManager::LogWarning(Concat("Could not read Outro Sheet for level: ", levelId));
    SetNextPart(TimelineType::Summary);
    _nextStep = StartRoutine(StartCurrentTimelineWithDelay(delay));
}

// A booster that went on would hold up the outro's rows, or its walkers, and a job taken now would run into the outro.
void LevelManager::EndGameplay(bool skipped) {
    M::IN()->controlAllowed = false;
    InterruptMinigame();
    M::BoosterManager()->RemoveBoosterFromGame(false);
    MainGameplay()->Finish(skipped);
    CompleteLevel(levelId, false);
}

Timeline* LevelManager::AddTimeline(TimelineType part, const TimelineSheet& sheet) {
    Timeline* const timeline = object->Add<Timeline>();
    timeline->type = part;
    timeline->Init(sheet);
    return timeline;
}

Routine LevelManager::StartCurrentTimeline(float delay) {
    co_await Seconds(delay);
    const TimelineType type = NextPart();
    if (type != TimelineType::Gameplay) Guard([&] { ShowCutsceneMenu(type); });  // the script plays without it too
    const Ref<Timeline> timeline = currentTimeline = AddTimeline(type, *GetTimelineSheet(type));
    SetNextPart(PartAfter(type));
    if (IsPassedOver(type)) {  // a target that the level lacks must not cost it the parts after it
        SkipCurrentTimeline(true, true);
        co_return;
    }

    M::IN()->controlAllowed = type == TimelineType::Gameplay && !M::MM()->IsPaused();
    timeline->Play(_run.onCutsceneSkip && type == _run.targetTimelineType);
    M::EM()->OnTimelineStarted(type, timeline);
}

Routine LevelManager::StartCurrentTimelineWithDelay(float delay) {
    co_await Seconds(delay);
    StartNextTimeline();
}

void LevelManager::ShowCutsceneMenu(TimelineType type) {
    IngameMenu* const menu = LevelDisplay::Menu();
    const std::string& tag = levelData->type;
    if (!menu) return;
    if (tag == C::CUTSCENE_TAG) return menu->StartGameCutscene(true);
    if (tag == C::MYSTERY_LOCATION_TAG) return menu->StartMysteryLocation(true);

    const bool isIntro = type == TimelineType::Intro, isMultiplayer = tag == C::MULTIPLAYER_LEVEL_TAG;
    const bool keepsCamera = !isIntro && (isMultiplayer || tag == HACK_AND_SLASH_TAG);
    menu->StartLevelCutscene(isIntro || MainGameplay()->interrupted, !isMultiplayer, !keepsCamera);
}

// Between two parts there is nothing to skip, and going on would end the gameplay, and pay it, a second time.
void LevelManager::SkipCurrentTimeline(bool startNextTimeline, bool ignoreBreaks) {
    const Ref<Timeline> timeline = currentTimeline;
    if ((!timeline || timeline->finished) && M::MM()->IsLoadingScene()) return;  // the level is being left
    if (!timeline) {
        if (!_nextStep.IsRunning()) StartNextTimeline(true);
        return;
    }
    M::EM()->OnTimelineSkipped(timeline->type, timeline, timeline->currentStepNumber, HasObjective());
    if (timeline) timeline->SkipToBreak(startNextTimeline, ignoreBreaks);
}

void LevelManager::SkipTo(TimelineType part) {
    _run = _run.From(part);
    SkipCurrentTimeline(true, true);
}

void LevelManager::SkipTimeline(const TimelineSheet& sheet) {
    AddTimeline(NextPart(), sheet)->SkipToBreak(false, false);
}

void LevelManager::CompleteLevel(const std::string& levelName, bool forceComplete) {
    if (_run.cutsceneOnJournal) return;
    M::PP()->SaveAsOne([&] {
        if (gameplayStarted) coinsEarned = M::PP()->HandleScore(levelId);
        M::PP()->CompleteLevel(levelName, forceComplete);
    });
    winIsSaved = gameplayStarted ? IsLevelCompleted() : forceComplete;  // a solved mystery
}

bool LevelManager::IsLevelCompleted() {
    const MinigameTimeManagement* const gameplay = MainGameplay();
    if (!gameplay) return false;
    return gameplay->score >= gameplay->Goal() && gameplay->IsSuccess();
}

bool LevelManager::IsGameplayPartCurrent() const {
    return currentTimeline && currentTimeline->type == TimelineType::Gameplay;
}

bool LevelManager::HasObjective() const { return levelData->HasObjectiveOnDifficulty(M::PP()->GetCurrentDifficulty()); }

// A script may end on a fade-out, or before it has faded in, and the result's popup stops the curtain where it is.
void LevelManager::ShowResult() {
    SetNextPart(TimelineType::None);
    const bool isPaidWithoutGameplay = C::IF_ENABLE_FREE_TO_PLAY && GetLevelType(levelId) == LevelType::MysteryLocation;
    if (!gameplayStarted && !isPaidWithoutGameplay) return StartNextTimeline();
    M::UI()->FadeIn(0);
    if (gameplayStarted) return IsLevelCompleted() ? OnLevelCompleted() : OnLevelFailed();
    M::PP()->SaveAsOne([this] { coinsEarned = M::PP()->HandleScore(levelId); });
    OnLevelCompleted();
}

// The summary's way out calls `StartNextTimeline`.
void LevelManager::OnLevelCompleted() {
    const std::string location = ToText(M::MM()->LocationNo());
    const std::string label = Concat(M::MM()->LevelNo(), M::MM()->LevelLetter());
    if (C::IF_ENABLE_FREE_TO_PLAY && levelData->type == C::MYSTERY_LOCATION_TAG)
        return M::UI()->summaryPopupML->Open(location, label);
    M::UI()->summaryPopup->Open(location, label);
}

void LevelManager::OnLevelFailed() {
    const auto giveUp = [] {
        M::LM()->BackToMainMenu();
        M::EM()->OnLevelFinished(M::LM()->levelId);
    };
    M::UI()->confirmationPopup->Open([] { M::MM()->ReplayContent(); }, giveUp, "ui_level_failed", "ui_try_again",
                                     "ui_retry", "ui_give_up");
    M::UI()->confirmationPopup->BeginAtYes();
    M::EM()->OnLevelFailed(levelId);
}

// A level with nothing to play comes here while the loader still runs, and the loader refuses the next content.
Routine LevelManager::FinishLevel() {
    while (M::MM()->IsLoadingScene()) co_await NextFrame();
    M::EM()->OnLevelFinished(levelId);
    if (GetLevelType(levelId) == LevelType::Cutscene) {
        M::MM()->PlayContentAfterCutscene();
    } else {
        M::MM()->PlayContentAfterLevel();
    }
}

void LevelManager::Restart(bool removeHeartIfF2P) {
    InterruptMinigame();
    ClearCurrentGameplay();
    const bool tellsStory =
        _run.cutsceneOnJournal || HasObjective() || GetLevelType(levelId) == LevelType::MysteryLocation;
    M::MM()->PlayActiveLevel(tellsStory ? TimelineType::None : TimelineType::Gameplay);
    if (removeHeartIfF2P) LoseLife();
    M::EM()->OnLevelRestarted(levelId, removeHeartIfF2P);
}

void LevelManager::BackToMainMenu() {
    const bool costsLife = !winIsSaved;
    M::MM()->PlayContent(ContentType::MapMenu, M::MM()->GetContentType());
    if (costsLife) LoseLife();
}

// Not every win is followed by a scene.
const char* LevelManager::MessageOnLeavingForNothing() const {
    const bool hasScene = currentTimeline || NextPart() == TimelineType::Outro;
    return hasScene ? "escape_won_message" : "ui_progress_saved";
}

void LevelManager::OnQuit() {
    const bool isPlaying = IsGameplayPartCurrent() && !currentTimeline->finished;
    if (isPlaying && M::MM()->GetContentType() == ContentType::GamePlay) LoseLife();
}

// The profile knows when none can be lost: in the premium edition, and while lives are infinite.
void LevelManager::LoseLife() const {
    if (!_run.cutsceneOnJournal) M::PP()->RemoveLife();
}

// A step that is still waiting would otherwise open its summary, or start its script, in the next content.
void LevelManager::ForceTimelineFinish() {
    _nextStep.Stop();
    if (currentTimeline) currentTimeline->ForceFinish();
    if (const auto booster = M::BoosterManager()) booster->RemoveBoosterFromGame(false);
    M::UI()->UnlockCurtain();
}
