#include "world/places/ActionObject.h"

#include "engine/data/Class.h"

void ActionObject::Describe(Class<ActionObject>& table) {
    table.Field("object", &ActionObject::object);
    table.Field("activeOnInit", &ActionObject::activeOnInit);
    table.Field("actionType", &ActionObject::actionType);
    table.Field("setAsActive", &ActionObject::setAsActive);
    table.Field("delay", &ActionObject::delay);
    table.Field("doIfNoOrdersLeft", &ActionObject::doIfNoOrdersLeft);
    table.Field("doOnForcedLeave", &ActionObject::doOnForcedLeave);
}
