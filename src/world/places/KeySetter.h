#pragma once

#include "world/stations/Mechanics.h"

class OrderTargetVariantSwitch;

// A rack with one kind of key, the item on its object. Work at it has the variant switch put out the key's place.
class KeySetter : public Mechanics {
public:
    bool PredictSuccess() const override;  // a slot is free
    InteractionType GetSuccessInteractionType() const override { return InteractionType::Service; }
    void OnActionEnd(Operative* operative) override;

    Ref<OrderTargetVariantSwitch> variantSwitch;

    static void Describe(Class<KeySetter>& table);
};
