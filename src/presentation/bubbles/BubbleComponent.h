#pragma once

#include "engine/scene/Object.h"

class Bubble;

// Decides what the body of a bubble shows and how large it is. A bubble has one, of the kind that its type names.
class BubbleComponent : public Component {
public:
    void SetBubble(Ref<Bubble> owner) { bubble = owner; }

    virtual void OnOpen() {}                     // at every opening, before the refresh
    virtual void ComponentSpecificUpdate() = 0;  // the content has changed
    virtual void OnMoodChanged() {}
    virtual void AnimateComponent() {}

protected:
    Ref<Bubble> bubble;
};
