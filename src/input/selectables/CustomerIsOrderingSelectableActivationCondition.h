#pragma once

#include "engine/scene/Component.h"
#include "input/selectables/ISelectableActivationCondition.h"

// Holds while the guest at the order target of the same object has ordered and waits to be served.
class CustomerIsOrderingSelectableActivationCondition : public Component, public ISelectableActivationCondition {
public:
    bool ConditionIsMet() const override;
};
