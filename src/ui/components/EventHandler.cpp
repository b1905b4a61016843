/*
 * Registers the event and the operation that raises it, so that both can be reached by name from
 * data.
 */
#include "ui/components/EventHandler.h"

#include "engine/data/Class.h"

template class Registered<Root::EventHandler>;

void Root::EventHandler::Describe(Class<EventHandler>& table) {
    table.Field<&EventHandler::action>();
    table.Operation("OnTriggerEvent", &EventHandler::OnTriggerEvent);
}
