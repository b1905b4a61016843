#pragma once

#include "engine/scene/Component.h"

// Keeps a backdrop at the size it was drawn, and enlarges it only where the window is too wide or too tall for it.
class BackdropFitter : public Component {
protected:
    void OnAfterFrame() override;
};
