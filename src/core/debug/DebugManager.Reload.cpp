/*
 * Restarts timelines and returns to the block where the designer was. Reload and Rewind note the
 * wanted part and the number of blocks to skip, then have the content play again.
 * OnTimelineStarted skips that many blocks once the wanted part starts, and EndReload clears the
 * notes. While _reloading is set, the manager's OnFrame handles no input.
 */
#include "core/debug/DebugManager.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "ui/UIManager.h"

void DebugManager::Reload(Timeline* timeline, int offset, bool restart, TimelineType timelineType, bool forceComplete) {
    if (!timeline || M::MM()->IsLoadingScene()) return;
    M::LM()->InterruptMinigame();

    // Only a reload without a named part stays in the current one; a restart takes the part it was
    // given.
    const bool staysInPart = timelineType == TimelineType::None && !restart;
    _reloadTargetTimelineType = staysInPart ? timeline->type : timelineType;
    _reloading = !restart;
    // At block 7 an offset of 2 skips 5 blocks again; an offset beyond the start gives 0. The type
    // and the block have to be read before the timeline is destroyed below.
    autoSkip = restart ? 0 : std::max(0, timeline->CurrentBlockIndex() - offset);

    timeline->DestroyEvents();
    timeline->Destroy();
    Clean();
    _forceComplete = forceComplete;
    M::UI()->bubbleCanvas->DestroyAllBubbles();
    M::MM()->ReplayContent(_reloadTargetTimelineType);
}

void DebugManager::Reload() {
    Timeline* const timeline = M::LM()->currentTimeline;
    timeline ? Reload(timeline, 0, false, TimelineType::None, false) : ReloadMainSheets();
}

void DebugManager::RestartAt(TimelineType timelineType) {
    Timeline* const timeline = M::LM()->currentTimeline;
    // Reload makes the same checks, but says nothing when it refuses, and ForceOutro must not
    // follow then.
    if (!timeline || M::MM()->IsLoadingScene()) return;
    const bool isOutro = timelineType == TimelineType::Outro;
    Reload(timeline, 0, true, timelineType, isOutro);
    if (isOutro) M::LM()->ForceOutro();
}

void DebugManager::ReloadMainSheets() {
    Clean();
    M::MM()->ReplayWithReload();
}

void DebugManager::Rewind(int steps, Timeline& timeline) {
    M::UI()->SheetFadeIn(0);
    // From block 7, two steps back skip 5 blocks after the restart. Unlike Reload, this restarts
    // the level softly and leaves the timeline paused at the block it reached.
    autoSkip = std::max(0, timeline.CurrentBlockIndex() - steps);
    _reloadTargetTimelineType = timeline.type;
    _reloading = _pauseAfterReload = true;
    timeline.Clear();
    M::LM()->SoftRestart(timeline.type);
}

void DebugManager::MultiSkip(int steps, Timeline& timeline, bool pause) {
    for (int step = 0; step < steps; ++step) timeline.Skip();
    pause ? timeline.Pause() : timeline.Play(false);
}

// Ends only when a skip sets the timeline to finished.
void DebugManager::SkipToEnd(Timeline& timeline) {
    while (!timeline.finished) timeline.Skip();
}

void DebugManager::ForceSummary() { M::LM()->SkipTo(TimelineType::Summary); }

void DebugManager::Level(std::string levelID) { M::MM()->PlayLevel(levelID); }

// The parts before the target are skipped, and never start. When another one starts, the script has lost the target,
// and waiting for it would leave the shortcuts dead.
void DebugManager::OnTimelineStarted(TimelineType type, Timeline* timeline) {
    if (!_debugMode) return;
    // Both steps need the notes of the reload, so EndReload comes after them.
    if (type == _reloadTargetTimelineType) {
        if (_forceComplete) ForceComplete();
        if (autoSkip >= 0) MultiSkip(autoSkip, *timeline, _pauseAfterReload);
    }
    EndReload();
}

void DebugManager::CatchUpWithReload() {
    Timeline* const timeline = M::LM()->currentTimeline;
    // A negative count means that nothing is waiting. The timeline must be of the wanted part, or
    // the blocks of another one would be skipped.
    if (autoSkip < 0 || !timeline || timeline->type != _reloadTargetTimelineType) return;
    MultiSkip(autoSkip, *timeline, true);
    EndReload();
}

void DebugManager::EndReload() {
    // The idle value is -1 because 0 is a real request: start at the first block.
    autoSkip = -1;
    _reloadTargetTimelineType = TimelineType::None;
    _reloading = _pauseAfterReload = _forceComplete = false;
}
