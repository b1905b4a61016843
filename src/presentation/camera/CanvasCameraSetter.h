#pragma once

#include "engine/scene/Component.h"

// Gives the canvas beside it the gameplay camera, which a scene of its own cannot name.
class CanvasCameraSetter : public Component {
protected:
    void OnFirstFrame() override;
};
