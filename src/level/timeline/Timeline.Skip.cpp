#include "level/timeline/Timeline.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "level/LevelManager.h"
#include "level/timeline/rows/PresentationRows.h"
#include "level/timeline/rows/TimelineEventVIDEO.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/popups/StoryTextPopup.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"

namespace {

// A skipped row counts as this far ahead, so that the last row before a BREAK, or before the end, is already past it.
constexpr int SKIPPED_ROW_LEAD = 2;

}  // namespace

void Timeline::Skip() {
    for (const auto& event : Events(_events)) event->CatchUp();
    const Block block = _blocks[_currentBlock];
    if (!block.Finished()) {
        for (const auto& event : block.events)
            if (event->Skipable()) SkipEvent(*event);
    } else if (!HasNextBlock()) {
        for (const Ref<Customer>& awaited : std::vector(_activeCustomers))
            if (awaited) awaited->InstantLeave();
        finished = true;
    }
    if (HasNextBlock()) currentEventIndex = _blocks[_currentBlock + 1].events.front()->sourceRow;
    GoToNextBlock();
    _skippedEvents = true;
    M::LM()->storyBubble = false;
    M::UI()->bubbleCanvas->DestroyAllBubbles();
    M::UI()->clickToContinuePopup->CloseIfListed();
}

void Timeline::SkipEvent(TimelineEvent& event) {
    _lastSkippedStep = currentStepNumber;
    currentEventIndex = event.sourceRow;
    const bool hasEffect = !M::LM()->replayingLevelF2P && event.ConditionToPlay();
    Guard([&] { hasEffect ? event.Skip() : event.PlayEmpty(); });
    event.ForceFinish();
    _skippedTo = event.sourceRow + SKIPPED_ROW_LEAD;
    ManageBreaks(_skippedTo);
}

void Timeline::SkipToBreak(bool startNextTimeline, bool ignoreBreaks) {
    if (type == TimelineType::Outro) M::LM()->DeleteLeftoverCustomers();
    const int limit = _breaks.empty() ? std::ssize(_sheet.data) : _breaks.front();
    while (!finished) {
        if (!ignoreBreaks && std::max(currentEventIndex, _skippedTo) > limit) return;
        Skip();
    }
    if (started && !ignoreBreaks) SetCutsceneAsWatched();
    DestroyEvents();
    if (startNextTimeline) M::LM()->StartNextTimeline(true);
    Destroy();
}

bool Timeline::ReadOn() {
    StoryTextPopup& popup = *M::UI()->storyTextPopup;
    if (type == TimelineType::Gameplay || M::LM()->minigameIsActive || !popup.IsListed()) return false;
    const auto speaks = [](const auto& event) {
        return !event->started && dynamic_cast<const TimelineEventTEXT*>(event.get()) && !event->row.text.empty() &&
               event->ConditionToPlay();
    };
    _readsOn = _isAheadOfFilm = std::ranges::any_of(_events, speaks);
    if (!_readsOn) popup.Close();
    return true;
}

// Once nothing else of the block goes on, as behind a curtain.
void Timeline::LeaveFilm() {
    std::shared_ptr<TimelineEvent> film;
    for (const auto& event : _blocks[_currentBlock].events) {
        if (event->finished) continue;
        if (film || !dynamic_cast<const TimelineEventVIDEO*>(event.get())) return;
        film = event;
    }
    if (film) film->Skip();
}

void Timeline::TutorialSkip(int firstRow, int count) {
    currentEventIndex = firstRow + count;
    const auto isBehind = [&](const auto& event) { return event->sourceRow >= currentEventIndex; };
    for (const auto& event : _events)
        if (event->sourceRow > firstRow && !isBehind(event) && !event->started) event->PlayEmpty();
    while (HasNextBlock() && !_blocks[_currentBlock].EndsLevel() &&
           std::ranges::none_of(_blocks[_currentBlock].events, isBehind))
        GoToNextBlock();
    EndTutorial();
    M::EM()->OnTutorialFinished(true);
}
