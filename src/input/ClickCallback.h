#pragma once

#include "engine/scene/SceneEvent.h"
#include "input/InputTypes.h"

// Takes the taps on the collider of its object.
class ClickCallback : public Component {
public:
    // `action` is a method of the subscriber or a function, and lasts no longer than the subscriber.
    template <class T, class F>
    void AddAction(ActionButtonEventType event, T* subscriber, F action) {
        GetActions(event).Subscribe(subscriber, std::move(action));
    }
    void RemoveAction(ActionButtonEventType event, const Tracked* subscriber);
    Event<>& GetActions(ActionButtonEventType event) { return _actions[static_cast<int>(event)]; }
    void ClearAllActions();

    void Click(ActionButtonEventType event, Vec2 position);

    Vec2 eventPosition;  // of the last click: screen pixels, or within a minigame a point of its world

    bool gameplayOnly = false;  // taps reach it only while they reach the stations
    SceneEvent<> callback;      // at a press and at a release alike

    static void Describe(Class<ClickCallback>& table);

private:
    Event<> _actions[4];  // by event; those for `None` are never called
};
