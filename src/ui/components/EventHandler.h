#pragma once

#include "engine/scene/SceneEvent.h"

namespace Root {

// Lets an event of an animation make the calls that the scene has bound.
class EventHandler : public Component {
public:
    void OnTriggerEvent() { action.Raise(); }

    SceneEvent<> action;

    static void Describe(Class<EventHandler>& table);
};

}  // namespace Root
