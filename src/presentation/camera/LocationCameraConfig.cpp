/*
 * Registers a place's configuration with the camera manager and fills the tables it does not
 * override from the global one. This happens each time it is enabled, so the global values are
 * copied afresh. Unlike the base class it leaves the global configuration and the limits of the
 * screen's shape alone.
 */
#include "presentation/camera/LocationCameraConfig.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "presentation/camera/CameraManager.h"

template class Registered<LocationCameraConfig>;

void LocationCameraConfig::Describe(Class<LocationCameraConfig>& table) {
    table.Base<CameraConfig>();
    table.Field<&LocationCameraConfig::overrideGlobalMenuAspect>();
    table.Field<&LocationCameraConfig::overrideGlobalCutsceneAspect>();
    table.Field<&LocationCameraConfig::overrideGlobalGameplayAspect>();
}

void LocationCameraConfig::Init() {
    CameraManager* const cameras = M::CM();
    if (!cameras) return;
    // Registering comes before the look at the global configuration, so without one this object
    // still counts, with its own figures. The view is not fitted again here.
    cameras->SetLocationCameraConfig(this);

    const CameraConfig* const global = cameras->globalCameraConfig;
    if (!global) return;
    if (!overrideGlobalGameplayAspect) {
        maxGameplayAspect = global->maxGameplayAspect;
        keyGameplayAspects = global->keyGameplayAspects;
        minGameplayAspect = global->minGameplayAspect;
    }
    if (!overrideGlobalCutsceneAspect) {
        maxCutsceneAspect = global->maxCutsceneAspect;
        minCutsceneAspect = global->minCutsceneAspect;
    }
    if (!overrideGlobalMenuAspect) {
        maxMenuAspect = global->maxMenuAspect;
        minMenuAspect = global->minMenuAspect;
    }
}
