#pragma once

#include "engine/scene/Component.h"

// Shows the splash screens, and tells start-up when they are over.
class SplashScreenMenu : public Component {
protected:
    void OnFirstFrame() override;
};
