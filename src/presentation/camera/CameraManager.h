#pragma once

#include "engine/scene/Component.h"

class CameraConfig;

// Fits what is shown to the screen.
class CameraManager : public Component {
public:
    void Init() {}

    Ref<CameraConfig> globalCameraConfig;
};
