#pragma once

#include "presentation/camera/CameraConfig.h"

// A place's own configuration, in use while its object is active. It takes the tables that it does not override from
// the global one; the key shapes of cutscenes, the HUD's borders and the upper limit are always its own.
class LocationCameraConfig : public CameraConfig {
public:
    void Init() override;

    bool overrideGlobalMenuAspect = false, overrideGlobalCutsceneAspect = false, overrideGlobalGameplayAspect = false;

    static void Describe(Class<LocationCameraConfig>& table);

protected:
    void OnEnabled() override { Init(); }
};
