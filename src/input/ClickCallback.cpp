#include "input/ClickCallback.h"

#include "engine/data/Class.h"

template class Registered<ClickCallback>;

void ClickCallback::Describe(Class<ClickCallback>& table) {
    table.Field<&ClickCallback::gameplayOnly>();
    table.Field<&ClickCallback::callback>();
}

void ClickCallback::RemoveAction(ActionButtonEventType event, const Tracked* subscriber) {
    GetActions(event).UnsubscribeAll(subscriber);
}

void ClickCallback::ClearAllActions() {
    for (Event<>& actions : _actions) actions.Clear();
}

void ClickCallback::Click(ActionButtonEventType event, Vec2 position) {
    eventPosition = position;
    callback.Raise();
    if (event != ActionButtonEventType::None) GetActions(event).Raise();
}
