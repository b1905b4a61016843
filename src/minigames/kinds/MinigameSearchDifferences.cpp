/*
 * Turns presses on buttons into found differences and starts the end once the points reach
 * `differencesCount`. A press is looked up among the entries; if it belongs to none, or to an
 * inactive one, it is a miss. Otherwise the entry is marked, remembered as the last one found and
 * counted. A derived kind may change the count after this start, as the solved test reads it
 * afresh each time.
 */
#include "minigames/kinds/MinigameSearchDifferences.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "minigames/MinigamePopup.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/audio/SoundMarkers.h"

template class Registered<MinigameSearchDifferences>;

void MinigameSearchDifferences::Describe(Class<MinigameSearchDifferences>& table) {
    table.Base<MinigameWithMisses>();
    table.Field("differencesToHide", &MinigameSearchDifferences::differencesToHide);
    table.Field("useCounter", &MinigameSearchDifferences::useCounter);
    table.Operation("TriggerAnimationOnActiveDifference",
                    &MinigameSearchDifferences::TriggerAnimationOnActiveDifference);
}

void MinigameSearchDifferences::OnStart() {
    Minigame::OnStart();
    points = 0;
    differencesCount = static_cast<int>(differencesToHide.size());
    for (HiddenDifference* difference : differencesToHide) difference->InitDifference();
    ShowPoints();
}

void MinigameSearchDifferences::OnButtonDown(MinigameElementButton* button) {
    // The end comes with a delay. Presses in the meantime neither score nor count as misses.
    if (IsSolved()) return;
    HiddenDifference* const found = GetHiddenDifferenceByButton(button);
    if (!found || !found->isActive) return Miss();

    found->MarkFound();
    // Set before the event is raised, so that a listener which triggers the animation reaches this
    // difference and not the one before.
    activeDifference = found;
    onClickEvent.Raise(object);
    M::AM()->PlaySound(MinigameSoundMarker::differenceClick, found->object);
    AddPoint();
    // Tested after the point has been added: with 5 to find, the fifth press gives 5 >= 5 and
    // starts the end, and the check at the top keeps it from being started twice.
    if (IsSolved()) StartRoutine(OnMinigameFinishWithDelay());
}

void MinigameSearchDifferences::AddPoint() {
    ++points;
    ShowPoints();
}

void MinigameSearchDifferences::ShowPoints() const {
    if (useCounter && minigamePopup) minigamePopup->ShowCounter(Concat(points, "/", differencesCount));
}

// What is solved stays solved while it waits for its end.
void MinigameSearchDifferences::OnMinigameRestart() {
    if (IsSolved()) return;
    // An entry that `MinigameSearch` did not draw is inactive too, but its object is switched off,
    // and that keeps it out of this reset.
    for (HiddenDifference* difference : differencesToHide)
        if (difference->object->IsActiveSelf() && !difference->isActive) difference->RestartToInitialState();
    points = 0;
    ShowPoints();
    Minigame::OnMinigameRestart();
}

void MinigameSearchDifferences::TriggerAnimationOnActiveDifference(const std::string& trigger) {
    if (activeDifference) activeDifference->TriggerAnimation(trigger);
}

HiddenDifference* MinigameSearchDifferences::GetHiddenDifferenceByButton(const MinigameElementButton* button) const {
    const auto found = std::ranges::find_if(
        differencesToHide, [&](const HiddenDifference* difference) { return difference->IsOrHas(button); });
    return found == differencesToHide.end() ? nullptr : found->Get();
}
