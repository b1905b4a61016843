/*
 * Lists the fields of one switching entry for its class table. `OrderTarget` holds these entries
 * and acts on them in order.
 */
#include "world/places/ActionObject.h"

#include "engine/data/Class.h"

void ActionObject::Describe(Class<ActionObject>& table) {
    table.Field<&ActionObject::object>();
    table.Field<&ActionObject::activeOnInit>();
    table.Field<&ActionObject::actionType>();
    table.Field<&ActionObject::setAsActive>();
    table.Field<&ActionObject::delay>();
    table.Field<&ActionObject::doIfNoOrdersLeft>();
    table.Field<&ActionObject::doOnForcedLeave>();
}
