#pragma once

#include "engine/scene/Object.h"

// Its children are the speech, thought and order bubbles.
class BubbleCanvas : public Component {
public:
    void DestroyAllBubbles() { object->DestroyChildren(); }
};
