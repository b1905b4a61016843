/*
 * Switches its own object by a text and reports each toggle, even one that changes nothing; a text
 * that is no number counts as off, and `Reset` goes back to `initState` without a report.
 */
#include "level/props/SimpleTogglable.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"

template class Registered<SimpleTogglable>;

void SimpleTogglable::Describe(Class<SimpleTogglable>& table) { table.Field<&SimpleTogglable::initState>(); }

void SimpleTogglable::Toggle(std::string_view newState) {
    object->SetActive(newState.empty() ? !object->IsActiveSelf() : ParseInt(newState).value_or(0) != 0);
    M::EM()->OnTogglableEnabled(object);
}

void SimpleTogglable::Reset() { object->SetActive(initState); }
