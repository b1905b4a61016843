/*
 * Counts down how often a recipe is still to be made, and reports when the count reaches 0. Init
 * sets the count and the callback and makes the goal visible again, so it goes before any
 * counting. IsCorrect compares without touching the count; lowering it is a separate step for the
 * caller.
 */
#include "minigames/kinds/aim/ObjectToCreate.h"

#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Text.h"
#include "minigames/kinds/aim/ObjCell.h"

template class Registered<ObjectToCreate>;

void ObjectToCreate::Describe(Class<ObjectToCreate>& table) {
    table.Field<&ObjectToCreate::ammountToMake>();
    table.Field<&ObjectToCreate::ammountToMakeText>();
    table.Field<&ObjectToCreate::itemToCreate>();
}

void ObjectToCreate::Init(std::function<void()> onGoalComplete) {
    _onGoalComplete = std::move(onGoalComplete);
    _currentAmmountToMake = ammountToMake;
    ShowCurrentAmmountToMake();
    FadeTo(1, 0);
}

bool ObjectToCreate::IsCorrect(std::vector<Asset<Sprite>> cells) const {
    return std::ranges::all_of(itemToCreate, [&](const ObjCell* wanted) {
        const auto match = std::ranges::find(cells, wanted->GetItemSprite());
        const bool isThere = match != cells.end();
        // Each match is used up in the local copy, so a thing wanted twice must be there twice:
        // for A, A, B the cells A, B, C fail at the second A.
        if (isThere) cells.erase(match);
        return isThere;
    });
}

void ObjectToCreate::DeacreaseCounter() {
    // Calls after the goal is met change nothing, so the fade and the callback come once for each
    // Init.
    if (IsMet()) return;
    --_currentAmmountToMake;
    ShowCurrentAmmountToMake();
    if (!IsMet()) return;
    FadeTo(0, 1);
    _onGoalComplete();
}

void ObjectToCreate::ShowCurrentAmmountToMake() const {
    if (ammountToMakeText) ammountToMakeText->SetText(std::to_string(_currentAmmountToMake));
}

void ObjectToCreate::FadeTo(float alpha, float seconds) {
    object->FindFirst(Reach::Everything, [&](Object& part) {
        Tweens::Fade(&part, alpha, {.seconds = seconds, .ease = Ease::Linear, .realTime = true});
        // Returning false keeps the search going, so that it visits all parts instead of ending at
        // the first.
        return false;
    });
}
