/*
 * Draws at each start a random set of hidden things that do not overlap and leaves the others
 * switched off. The base start runs first and counts every entry; the count is then rebuilt from
 * zero as things are accepted. That keeps the inherited test for a solved picture honest, since it
 * compares the points with `differencesCount`.
 */
#include "minigames/kinds/MinigameSearch.h"

#include "core/debug/DebugManager.h"
#include "engine/base/Random.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "minigames/MinigamePopup.h"

template class Registered<MinigameSearch>;

void MinigameSearch::Describe(Class<MinigameSearch>& table) {
    table.Base<MinigameSearchDifferences>();
    table.Field("shownDifferencesCount", &MinigameSearch::shownDifferencesCount);
}

void MinigameSearch::OnStart() {
    MinigameSearchDifferences::OnStart();
    if (minigamePopup) minigamePopup->TogglePad(MinigamePad::Restart, true);
    HideAllDifferences();
    RandomizeDifferencesToBeHidden();
    // Shown a second time, because the base start has already shown the full number: with 8
    // entries of which 5 were drawn, "0/8" becomes "0/5".
    ShowPoints();
}

void MinigameSearch::HideAllDifferences() {
    differencesCount = 0;
    for (HiddenDifference* difference : differencesToHide) {
        difference->isActive = false;
        difference->object->SetActive(false);
    }
}

void MinigameSearch::RandomizeDifferencesToBeHidden() {
    std::vector<Ref<HiddenDifference>> candidates = differencesToHide;
    // An entry leaves the candidates whether it fits or not, so the loop ends even when fewer fit
    // than are asked for.
    while (!candidates.empty()) {
        const auto drawn = candidates.begin() + Random::Int(0, static_cast<int>(candidates.size()));
        HiddenDifference& difference = **drawn;
        candidates.erase(drawn);
        difference.object->SetActive(true);
        difference.isActive = !IsColliding(difference);
        difference.object->SetActive(difference.isActive);
        differencesCount += difference.isActive;
        // Compared only after a draw has been counted. With 0 asked for, an accepted first draw
        // makes the count 1, which never matches again, so all the candidates are tried.
        if (differencesCount == shownDifferencesCount) return;
    }
}

bool MinigameSearch::IsColliding(const HiddenDifference& shown) const {
    const Collider* const own = shown.object->Get<Collider>();
    const bool collides = std::ranges::any_of(differencesToHide, [&](const HiddenDifference* other) {
        const Collider* const area = other->object->Get<Collider>();
        // A thing without a collider overlaps nothing here and is accepted.
        return other != &shown && own && area && own->Overlaps(*area);
    });
    if (collides) DebugManager::Log("Colide");
    return collides;
}
