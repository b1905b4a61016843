/*
 * Fills one slot for each miss until the allowance is used up, and from then on calls the warning
 * instead; Init empties the slots for a new count.
 */
#include "minigames/kinds/aim/WastedObjectCollector.h"

#include "engine/data/Class.h"
#include "minigames/kinds/aim/ObjCell.h"

template class Registered<WastedObjectCollector>;

void WastedObjectCollector::Describe(Class<WastedObjectCollector>& table) {
    table.Field<&WastedObjectCollector::wastedObjects>();
}

void WastedObjectCollector::Init(std::function<void()> onWarning, int allowedMisses) {
    _warningAction = std::move(onWarning);
    // Capped by the slots, so the index in AddWastedObject stays in range: with 5 allowed and 3
    // slots, the fourth miss already warns.
    _allowedMisses = std::min(allowedMisses, static_cast<int>(wastedObjects.size()));
    _warningCount = 0;
    for (const Ref<ObjCell>& slot : wastedObjects) slot->RemoveSprite();
}

void WastedObjectCollector::AddWastedObject(const ObjCell& missed) {
    if (_warningCount < _allowedMisses) {
        wastedObjects[_warningCount++]->SetCell(missed.GetItemSprite());
    } else if (_warningAction) {
        _warningAction();
    }
}
