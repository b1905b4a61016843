/*
 * Describes a component that holds a root group and the objects where focus starts; the level kind
 * adds nothing of its own.
 */
#include "input/slots/AccessorsActivatorScript.h"

#include "engine/data/Class.h"
#include "input/slots/SelectableSlot.h"

template class Registered<AccessorsActivatorScript>;
template class Registered<LevelAccessorsActivatorScript>;

void AccessorsActivatorScript::Describe(Class<AccessorsActivatorScript>& table) {
    table.Field<&AccessorsActivatorScript::accessorsRoot>();
    table.Field<&AccessorsActivatorScript::initialSlotsToActivate>();
}
