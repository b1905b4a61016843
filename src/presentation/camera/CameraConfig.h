#pragma once

#include "engine/scene/Component.h"
#include "presentation/camera/CameraManager.h"

// How the view is fitted to screens of different shapes.
class CameraConfig : public Component {
public:
    virtual void Init();

    // The widest and the narrowest screen that cutscenes are made for.
    CameraManager::AspectRatioSettings maxCutsceneAspect{2960, 1440, 3.8f, {0, 0}};
    CameraManager::AspectRatioSettings minCutsceneAspect{4, 3, 5.655f, {0, 1.559f}};
};
