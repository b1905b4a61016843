#include "level/timeline/Timeline.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/LevelData.h"
#include "data/profile/Slot.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "input/InputManager.h"
#include "level/BoosterManager.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/objectives/SideObjective.h"
#include "level/themes/ThemeManager.h"
#include "level/timeline/rows/PresentationRows.h"
#include "level/timeline/rows/TimelineEventORDER.h"
#include "level/timeline/rows/TutorialRows.h"
#include "meta/economy/PaymentPopup.h"
#include "meta/shop/ShopPopup.h"
#include "presentation/hud/Clock.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"

template class Registered<Timeline>;

namespace {

constexpr float OPENING_SECONDS = .5f;  // of the fade-in, and of the change to the level's theme
constexpr float REAL_SECONDS_AFTER_SKIP = 1;
constexpr int SKIPPED = 1, WATCHED = 2;

// A row that throws would never finish by itself.
void RunOrGiveUp(Timeline& timeline, TimelineEvent& event, void (TimelineEvent::*step)()) {
    bool succeeded = false;
    timeline.Guard([&] {
        (event.*step)();
        succeeded = true;
    });
    if (!succeeded) event.ForceFinish();
}

}  // namespace

bool Timeline::Block::Finished() const { return std::ranges::all_of(events, &TimelineEvent::finished); }
bool Timeline::Block::AllStarted() const { return std::ranges::all_of(events, &TimelineEvent::started); }

bool Timeline::Block::EndsLevel() const {
    return !events.empty() && dynamic_cast<const TimelineEventENDLEVEL*>(events.back().get());
}

void Timeline::Play(bool onCutsceneSkip) {
    if (finished) M::LM()->StartNextTimeline(false);
    started = true;
    levelEventsFinished = false;
    _followsSkippedCutscene = onCutsceneSkip;
    if (IsDestroyed()) return;
    Clock* const clock = M::UI()->CurrentClock();
    if (clock && type == TimelineType::Gameplay) clock->Init();
    Resume();
}

void Timeline::Pause() {
    isPaused = true;
    M::UI()->StopClock();
}

void Timeline::Resume() {
    isPaused = false;
    M::UI()->StartClock();
}

void Timeline::TryAddActiveCustomer(Customer* customer) {
    if (std::ranges::count(_activeCustomers, customer, &Ref<Customer>::Get) == 0) _activeCustomers.push_back(customer);
}

void Timeline::RemoveActiveCustomer(Customer* customer) { std::erase(_activeCustomers, customer); }

bool Timeline::IsLastOrder(const TimelineEvent& event) const {
    const TimelineEvent* last = nullptr;
    for (const Block& block : _blocks) {
        for (const auto& row : block.events) {
            const auto* const order = dynamic_cast<const TimelineEventORDER*>(row.get());
            if (order && !order->IsQueuedOrder() && order->ConditionToPlay()) last = order;
        }
        if (block.EndsLevel()) break;
    }
    return last == &event && !event.finished;  // a factory's later guests are not announced again
}

// By index and by value, here and below: what a row does may end the script.
void Timeline::OnFrame() {
    if (isPaused) return;
    for (size_t i = 0; i < _events.size(); ++i) {
        const auto event = _events[i];
        if (!event->paused) RunOrGiveUp(*this, *event, &TimelineEvent::OnUpdate);
    }
}

void Timeline::OnAfterFrame() {
    if (!started || finished || isPaused) return;
    blockTimer += Time::Delta();
    FreeOperativesAfterHint();

    // The screen opens when the script first waits, so that rows which set the stage are never seen at work.
    const Block& block = _blocks[_currentBlock];
    if (!block.AllStarted()) {
        if (!PlayCurrentBlock() && !IsDestroyed()) InitialActions();
    } else if (!block.Finished()) {
        InitialActions();
        if (_isAheadOfFilm) LeaveFilm();
    } else if (HasNextBlock() && !block.EndsLevel()) {
        GoToNextBlock();
    } else {
        ReachEnd();
    }
}

void Timeline::GoToNextBlock() {
    if (HasNextBlock()) ++_currentBlock;
    blockTimer = 0;
    _isAheadOfFilm = false;
}

// Whether a row was started.
bool Timeline::PlayCurrentBlock() {
    const int block = _currentBlock;
    bool startedOne = false;
    for (size_t i = 0; _currentBlock == block && i < _blocks[block].events.size(); ++i) {
        const auto event = _blocks[block].events[i];
        if (event->started) continue;
        if (!event->ConditionToPlay()) {
            event->PlayEmpty();
            if (event->sourceRow == _tutorialEndRow) UpdateTutorialSetup(*event);
            break;
        }
        if ((!_readsOn && blockTimer + Time::TOLERANCE < event->row.delay) ||
            !M::BoosterManager()->GetBoolValue(Parameter::spawnActive))
            break;
        StartEvent(*event);
        startedOne = true;
    }
    return startedOne;
}

void Timeline::StartEvent(TimelineEvent& event) {
    currentEventIndex = event.sourceRow;
    M::IN()->operativeTutorialBlocker = event.isTutorialEvent;
    _blockingHint = event.isTutorialEvent ? &event : nullptr;
    blockTimer = 0;
    if (dynamic_cast<const TimelineEventTEXT*>(&event)) _readsOn = false;

    RunOrGiveUp(*this, event, &TimelineEvent::Play);
    if (IsDestroyed()) return;
    ManageBreaks(event.sourceRow);
    UpdateTutorialSetup(event);
}

void Timeline::InitialActions() {
    if (!std::exchange(_initialFadeInDone, true)) {
        UIManager& ui = *M::UI();
        if (_followsSkippedCutscene) {
            ui.StartRoutine(ui.FadeInWithDelay(REAL_SECONDS_AFTER_SKIP, OPENING_SECONDS));
        } else {
            ui.FadeIn(OPENING_SECONDS);
        }
    }
    if (!std::exchange(M::LM()->themeChanged, true)) M::TM()->SetCurrentTheme(OPENING_SECONDS);
}

void Timeline::ManageBreaks(int rowReached) {
    if (_breaks.empty() || rowReached < _breaks.front()) return;
    ++currentStepNumber;
    _breaks.erase(_breaks.begin());
}

// From a TUTORIAL row to the last row of its section, the clock stands and the world takes no clicks but the hinted
// ones.
void Timeline::UpdateTutorialSetup(const TimelineEvent& event) {
    const bool isShown = M::LM()->showTutorial.value_or(false);
    if (const auto* question = dynamic_cast<const TimelineEventTUTORIAL*>(&event)) {
        if (question->finished && !isShown) return;
        _tutorialEndRow = question->sourceRow + question->skipLines - 1;
        _tutorialEndTold = false;
        M::UI()->StopClock();
        M::IN()->SetTutorialBlockActive(true);
    } else if (!isShown || (type == TimelineType::Gameplay && event.sourceRow >= _tutorialEndRow)) {
        EndTutorial();
    }
}

void Timeline::EndTutorial() {
    M::UI()->StartClock();
    M::IN()->SetTutorialBlockActive(false);
    const bool wasShown = M::LM()->showTutorial.value_or(false);
    if (wasShown && !std::exchange(_tutorialEndTold, true)) M::EM()->OnTutorialFinished(false);
}

// Between two hints in a row they stay blocked.
void Timeline::FreeOperativesAfterHint() {
    if (!_blockingHint || !_blockingHint->finished) return;
    const auto next = std::ranges::find(_events, false, &TimelineEvent::started);
    if (next != _events.end() && (*next)->isTutorialEvent) return;
    _blockingHint = nullptr;
    M::IN()->operativeTutorialBlocker = false;
}

// Renewing guests and factories see `allEventsFinished` a frame before anything ends.
void Timeline::ReachEnd() {
    if (!std::exchange(allEventsFinished, true)) {
        if (type == TimelineType::Gameplay && M::IN()->TutorialBlockActive()) EndTutorial();
        return;
    }
    // No row is left that could let a guest go on who waits for one.
    const auto holdsBack = [](const Customer* guest) { return guest && !guest->isWaitingForQueuedOrder; };
    if (std::ranges::any_of(_activeCustomers, holdsBack)) return InitialActions();
    M::LM()->FindLeftoverCustomers();
    type == TimelineType::Gameplay ? EndGameplay() : FinishTimeline();
}

// A lost level comes here every frame, so its popup returns after a visit to the shop.
void Timeline::EndGameplay() {
    LevelManager& level = *M::LM();
    SideObjective* const objective = level.MainGameplay()->currentSideObjective;
    if (objective && objective->succeedAtTimelineEnd && !objective->IsComplete()) objective->Complete(true);
    if (!std::exchange(levelEventsFinished, true)) M::EM()->OnAllEventsFinished();

    if (!C::IF_ENABLE_FREE_TO_PLAY || level.IsLevelCompleted()) return FinishTimeline();
    if (!M::UI()->paymentPopup->isOpen && !M::UI()->shopPopup->isOpen) FailLevel(false);
}

void Timeline::FinishTimeline() {
    SetCutsceneAsWatched();
    finished = true;
    M::EM()->OnTimelineFinished(type, this, currentStepNumber == _lastSkippedStep);
    DestroyEvents();
    M::LM()->StartNextTimeline(false);
    Destroy();
}

void Timeline::SetCutsceneAsWatched() const {
    const std::string levelId = M::LM()->levelId;
    const int state = _skippedEvents ? SKIPPED : WATCHED;
    const auto stored = M::PP()->GetWatchedState(levelId, type);
    if (!stored || *stored >= state) return;
    if (!_skippedEvents)
        M::EM()->OnCutsceneWatchedFirstTime(levelId, type, M::MM()->levelSheet->rows.Get(levelId).type);
    M::PP()->SetCutsceneAsWatched(levelId, type, state, currentStepNumber);
}
