/*
 * Drives the game without a player, from one level into the next. Switching it on takes the pauses
 * out of the hints and gets the present screen moving. After that, event handlers start routines
 * that skip story timelines, close summaries and start the current level. The gameplay itself is
 * left to the hints, whose pointer taps its own target.
 */
#include "level/hints/HintManager.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Enum.h"
#include "level/LevelManager.h"
#include "level/hints/HintPointer.h"
#include "level/timeline/Timeline.h"
#include "map/results/SummaryPopup.h"
#include "map/results/SummaryPopupML.h"
#include "ui/UIManager.h"

namespace {

constexpr float AUTOPLAY_PAUSE = 1;  // seconds

std::array<Popup*, 2> SummaryPopups() { return {M::UI()->summaryPopup.Get(), M::UI()->summaryPopupML.Get()}; }

}  // namespace

bool HintManager::IsAutoplaying() const { return M::DM() && M::DM()->autoplay; }

void HintManager::Autoplay() {
    _autoplayLevel.clear();
    ClearTimers();
    // Only a pause other than 0 is stored, so switching on twice keeps the real values: .5 is
    // stored and replaced by 0, and the second call leaves the stored .5 alone.
    if (hintTimeCooldown != 0) _autoplayStoredCooldown = std::exchange(hintTimeCooldown, 0);
    if (hintSpawnDelay != 0) _autoplayStoredSpawnDelay = std::exchange(hintSpawnDelay, 0);

    const bool atSummary =
        std::ranges::any_of(SummaryPopups(), [](const Popup* popup) { return popup && popup->isOpen; });
    if (M::MM()->GetContentType() != ContentType::GamePlay || atSummary) return M::MM()->PlayCurrentLevel();

    const Timeline* const timeline = M::LM()->currentTimeline;
    if (timeline && timeline->type != TimelineType::Gameplay) M::LM()->SkipCurrentTimeline(true, true);
    if (_hintPointer) _hintPointer->Autoplay();
}

void HintManager::AutoplayOff() {
    hintTimeCooldown = _autoplayStoredCooldown;
    hintSpawnDelay = _autoplayStoredSpawnDelay;
}

void HintManager::SubscribeAutoplay() {
    EventManager& events = *M::EM();
    events.TimelineStarted.Subscribe(this, [this](TimelineType type, Timeline*) {
        if (!IsAutoplaying() || type == TimelineType::Gameplay) return;
        DebugManager::Log(Concat("ON TIMELINE STARTED ", EnumName(type)));
        StartRoutine(AutoplaySkipTimeline());
    });
    events.PopupShow.Subscribe(this, [this](Popup* popup) {
        if (IsAutoplaying() && std::ranges::count(SummaryPopups(), popup) > 0) StartRoutine(AutoplayLoadCurrentLevel());
    });
    events.ContentLoaded.Subscribe(this, [this](ContentType type, auto, auto) {
        // The level is remembered so that a second load of other content does not start it twice;
        // Autoplay forgets it.
        if (!IsAutoplaying() || type == ContentType::GamePlay || _autoplayLevel == M::PP()->GetNextLevel()) return;
        _autoplayLevel = M::PP()->GetNextLevel();
        StartRoutine(AutoplayLoadCurrentLevel());
    });
}

Routine HintManager::AutoplaySkipTimeline() {
    // Held over the pause, so that a timeline which began in the meantime is not skipped in its
    // place.
    const Ref<Timeline> story = M::LM()->currentTimeline;
    co_await Seconds(AUTOPLAY_PAUSE);
    if (IsAutoplaying() && story && story == M::LM()->currentTimeline) M::LM()->SkipCurrentTimeline(true, true);
}

Routine HintManager::AutoplayLoadCurrentLevel() {
    co_await NextFrame();  // a summary tells of itself before it pauses the game
    for (Popup* summary : SummaryPopups())
        if (summary) summary->CloseIfListed();
    // Real time, as game time may stand still under the summary.
    co_await RealSeconds(AUTOPLAY_PAUSE);
    while (M::MM()->IsLoadingScene()) co_await NextFrame();
    M::MM()->PlayCurrentLevel();
}
