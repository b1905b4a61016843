#pragma once

#include "engine/scene/Component.h"

// A door that stands open while somebody is near it: it keeps the flag "open" of the animator on its object.
class SwingDoor : public Component {
public:
    float reach = 1.2f;  // from the threshold, which is its object's position

    static void Describe(Class<SwingDoor>& table);

protected:
    void OnFrame() override;
};
