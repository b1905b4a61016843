/*
 * Met while the object's order target has a customer whose next action is to consume; without a
 * target or a customer it is not met.
 */
#include "input/selectables/CustomerIsOrderingSelectableActivationCondition.h"

#include "engine/data/Class.h"
#include "world/customers/Customer.h"
#include "world/places/OrderTarget.h"

template class Registered<CustomerIsOrderingSelectableActivationCondition>;

bool CustomerIsOrderingSelectableActivationCondition::ConditionIsMet() const {
    const OrderTarget* const place = object->Get<OrderTarget>();
    return place && place->customer && place->customer->nextAction == CustomerAction::Consume;
}
