#pragma once

#include "engine/scene/Component.h"

enum class PlaceAction { Occupy, Think, Order, Consume, Checkout, Release, StoryCustomerRelease, Keep };

// An object that a step of a visit switches on or off: a curtain, a lamp, a menu card.
struct ActionObject {
    Ref<Object> object;
    bool activeOnInit = false;
    PlaceAction actionType = PlaceAction::Occupy;
    bool setAsActive = false;
    float delay = 0;  // seconds

    // Where one of these forbids it, the later objects of the step are not switched either.
    bool doIfNoOrdersLeft = true;
    bool doOnForcedLeave = true;

    static void Describe(Class<ActionObject>& table);
};
