/*
 * Turns finished work at a key rack into a key put out by the variant switch, provided that a slot
 * is free and the rack has stock.
 */
#include "world/places/KeySetter.h"

#include "engine/data/Class.h"
#include "world/places/OrderTargetVariantSwitch.h"
#include "world/stations/Stocker.h"

template class Registered<KeySetter>;

void KeySetter::Describe(Class<KeySetter>& table) { table.Field<&KeySetter::variantSwitch>(); }

bool KeySetter::PredictSuccess() const { return variantSwitch && variantSwitch->GetSlot(); }

void KeySetter::OnActionEnd(Operative*) {
    // Asked again at the end, and before the stock is touched, so that no key is used up without a
    // slot.
    if (!PredictSuccess()) return;
    // A rack without a `Stocker` never runs out.
    if (Stocker* stock = object->Get<Stocker>()) {
        if (stock->Count() <= 0) return;
        stock->Decrement(1);
    }
    variantSwitch->SetKey(object->Position(), object->Get<Item>(), *variantSwitch->GetSlot());
}
