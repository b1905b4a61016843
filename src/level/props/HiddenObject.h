#pragma once

#include "engine/scene/Component.h"

// A thing that the player has to find and tap. Its object needs a collider.
class HiddenObject : public Component {
public:
    void OnFindObject();

protected:
    void OnCreated() override;
};
