/*
 * Runs a search from the draw to the finish. A start draws what is to be found, a press becomes a
 * find or a miss, and the finish is started once points reach differencesCount. Subclasses change
 * the draw and the way things are shown, while presses are judged here. A press counts only while
 * isActive is set, and MarkFound clears it, so nothing is counted twice.
 */
#include "minigames/kinds/search/MinigameSearchDifferences.h"

#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/base/Random.h"
#include "engine/data/Class.h"
#include "minigames/MinigamePopup.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/audio/SoundMarkers.h"

template class Registered<MinigameSearchDifferences>;

void MinigameSearchDifferences::Describe(Class<MinigameSearchDifferences>& table) {
    table.Base<MinigameWithMisses>();
    table.Field<&MinigameSearchDifferences::differencesToHide>();
    table.Field<&MinigameSearchDifferences::shownDifferencesCount>();
    table.Field<&MinigameSearchDifferences::useCounter>();
    table.Operation("TriggerAnimationOnActiveDifference",
                    &MinigameSearchDifferences::TriggerAnimationOnActiveDifference);
}

void MinigameSearchDifferences::OnStart() {
    // Empty entries have to go first, as the loops and the lookup below use each entry without a
    // check.
    std::erase(differencesToHide, nullptr);
    Minigame::OnStart();
    if (!IsActive()) return;
    RandomizeDifferencesToBeHidden();
    points = 0;
    ShowPoints();
}

void MinigameSearchDifferences::RandomizeDifferencesToBeHidden() {
    std::vector<Ref<HiddenDifference>> candidates = differencesToHide;
    for (HiddenDifference* difference : candidates) {
        difference->InitDifference();
        // InitDifference sets isActive, so it is cleared after that call; only the draw below sets
        // it again.
        difference->isActive = false;
        Show(*difference, false);
    }
    differencesCount = 0;
    // Each pass takes a candidate out, shown or refused, so the loop ends. If 5 are wanted from 8
    // and 4 are refused, differencesCount becomes 4, and the game can still be solved.
    while (!candidates.empty() && (shownDifferencesCount == 0 || differencesCount < shownDifferencesCount)) {
        const auto drawn = candidates.begin() + Random::Int(0, static_cast<int>(candidates.size()));
        HiddenDifference& difference = **drawn;
        candidates.erase(drawn);
        if (!CanBeShown(difference)) continue;
        difference.isActive = true;
        Show(difference, true);
        ++differencesCount;
    }
}

void MinigameSearchDifferences::Show(const HiddenDifference& difference, bool shown) {
    if (Animator* const animator = difference.object->Get<Animator>()) animator->SetFlag("away", !shown);
}

void MinigameSearchDifferences::OnButtonDown(MinigameElementButton* button) {
    if (IsSolved()) return;
    HiddenDifference* const found = GetHiddenDifferenceByButton(button);
    // A button of no listed thing, a thing that was not drawn and one already found all count as a
    // miss.
    if (!found || !found->isActive) return Miss();

    found->MarkFound();
    activeDifference = found;
    onClickEvent.Raise(object);
    M::AM()->PlaySound(MinigameSoundMarker::differenceClick, found->object);
    AddPoint();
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
    // The draw is kept. Only found things are reset, because RestartToInitialState sets isActive
    // and would bring those that were not drawn into play.
    for (HiddenDifference* difference : differencesToHide)
        if (difference->isFound) difference->RestartToInitialState();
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
