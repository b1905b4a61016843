/*
 * Draws growing objects at each start and restart and lets them grow, or shows them grown at once.
 * The base class calls RandomizeDifferencesToBeHidden when it starts, and AddPoint for each find,
 * so presses and the end of the game are handled there. What is set here is the draw, the points
 * and the number to be found.
 */
#include "minigames/kinds/search/MinigameChoose.h"

#include "engine/animators/Animator.h"
#include "engine/base/Random.h"
#include "engine/data/Class.h"
#include "minigames/kinds/search/GrowingObject.h"

template class Registered<MinigameChoose>;

void MinigameChoose::Describe(Class<MinigameChoose>& table) {
    table.Base<MinigameSearchDifferences>();
    table.Field<&MinigameChoose::ammountOfStatesToGrow>();
    table.Field<&MinigameChoose::timeToGrow>();
    table.Field<&MinigameChoose::allGrowingObjectsShownMode>();
    table.Field<&MinigameChoose::goToIdleTriggerName>();
    table.Field<&MinigameChoose::blockReturningToIdle>();
    table.Field<&MinigameChoose::feedbackAnimator>();
    table.Field<&MinigameChoose::onGrowEvent>();
}

// What was picked could not grow again, so all are drawn anew.
void MinigameChoose::OnMinigameRestart() {
    if (IsSolved()) return;
    // Goes straight to Minigame, past the restart of the search, which would keep the old draw and
    // reset only what was found.
    Minigame::OnMinigameRestart();
    RandomizeDifferencesToBeHidden();
}

void MinigameChoose::RandomizeDifferencesToBeHidden() {
    std::vector<GrowingObject*> candidates;
    for (HiddenDifference* difference : differencesToHide)
        if (auto* const candidate = dynamic_cast<GrowingObject*>(difference)) candidates.push_back(candidate);
    for (GrowingObject* candidate : candidates) candidate->StayIdle();

    points = 0;
    const int all = static_cast<int>(candidates.size());
    // With 3 candidates, a wish for 5 draws 3, and 0 draws all 3. The loop takes one candidate out
    // at each pass, so a higher count would draw from an empty list.
    differencesCount = shownDifferencesCount > 0 ? std::min(shownDifferencesCount, all) : all;
    for (int drawn = 0; drawn < differencesCount; ++drawn) {
        const auto one = candidates.begin() + Random::Int(0, static_cast<int>(candidates.size()));
        Grow(**one);
        candidates.erase(one);
    }
    ShowPoints();
}

void MinigameChoose::Grow(GrowingObject& drawn) {
    if (allGrowingObjectsShownMode) return drawn.SetFinalState(ammountOfStatesToGrow);
    drawn.StartGrowing(Random::Int(1, ammountOfStatesToGrow), ammountOfStatesToGrow, timeToGrow,
                       [this] { onGrowEvent.Raise(); });
}

void MinigameChoose::AddPoint() {
    MinigameSearchDifferences::AddPoint();
    if (feedbackAnimator) feedbackAnimator->SetTrigger("Feedback");
}

void MinigameChoose::TriggerAnimationOnActiveDifference(const std::string& trigger) {
    // The base version is named in both calls, so the idle trigger follows on the same object
    // without coming back into this override.
    MinigameSearchDifferences::TriggerAnimationOnActiveDifference(trigger);
    if (!blockReturningToIdle) MinigameSearchDifferences::TriggerAnimationOnActiveDifference(goToIdleTriggerName);
}
