/*
 * Gives the bubble its default size, fits the masks to it and to every change of mood, and picks
 * the fill colour at each opening.
 */
#include "presentation/bubbles/BubbleComponentFill.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "level/BoosterManager.h"
#include "presentation/bubbles/Bubble.h"

template class Registered<BubbleComponentFill>;

void BubbleComponentFill::Describe(Class<BubbleComponentFill>& table) {
    table.Field<&BubbleComponentFill::fillColor>();
}

void BubbleComponentFill::SetFillColor(Color color) {
    currentColor = color;
    bubble->SetFillColor(color);
}

void BubbleComponentFill::OnOpen() {
    const BoosterManager& boosters = *M::BoosterManager();
    // Chosen at the opening only, so a booster that starts or ends later does not change the
    // colour from here.
    SetFillColor(boosters.IsActive(Parameter::simpleServiceDropSpeed) ? boosters.fillBubbleSlowedColor : fillColor);
}

void BubbleComponentFill::ComponentSpecificUpdate() {
    bubble->SetDefaultSize();
    bubble->UpdateMasksSize();
}

void BubbleComponentFill::OnMoodChanged() { bubble->UpdateMasksSize(); }
