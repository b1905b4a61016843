/*
 * A search in which things are switched on and off whole, together with their copies. The draw in
 * the base class asks CanBeShown about each candidate it takes, and one that overlaps another is
 * dropped from this round.
 */
#include "minigames/kinds/search/MinigameSearch.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "minigames/MinigamePopup.h"

template class Registered<MinigameSearch>;

void MinigameSearch::OnStart() {
    MinigameSearchDifferences::OnStart();
    TogglePads({MinigamePad::Restart}, true);
}

bool MinigameSearch::CanBeShown(const HiddenDifference& difference) {
    // It is switched on for the test, and the result then decides whether it stays on. A thing
    // without a collider passes.
    Show(difference, true);
    const Collider* const own = difference.object->Get<Collider>();
    const bool collides = std::ranges::any_of(differencesToHide, [&](const HiddenDifference* other) {
        const Collider* const area = other->object->Get<Collider>();
        return other != &difference && own && area && own->Overlaps(*area);
    });
    if (collides) DebugManager::Log("Colide");
    Show(difference, !collides);
    return !collides;
}

void MinigameSearch::Show(const HiddenDifference& difference, bool shown) {
    difference.object->SetActive(shown);
    if (difference.originalEquivalentButton) difference.originalEquivalentButton->object->SetActive(shown);
}
