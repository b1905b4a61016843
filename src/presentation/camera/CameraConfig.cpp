/*
 * Keeps the figures by which the view is fitted and puts its tables together from them on request,
 * so a changed field counts from the next fit on. Initialising makes the object the global
 * configuration and limits the shape of the screen, for which the camera manager has to exist.
 */
#include "presentation/camera/CameraConfig.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/graphics/Screen.h"
#include "presentation/camera/CameraManager.h"

template class Registered<CameraConfig>;

namespace {

// `keys` is a copy, so the configuration's own list stays as it is. Without key shapes the two
// outer ones still make a valid table.
AspectTable TableOf(const AspectRatioSettings& widest, AspectTable keys, const AspectRatioSettings& narrowest) {
    keys.insert(keys.begin(), widest);
    keys.push_back(narrowest);
    return keys;
}

}  // namespace

void CameraConfig::Describe(Class<CameraConfig>& table) {
    table.Field<&CameraConfig::useShiftingHorizontallyCameraAndHUD>();
    table.Field<&CameraConfig::useUpperLimit>();
    table.Field<&CameraConfig::upperLimit>();
    table.Field<&CameraConfig::maxGameplayAspect>();
    table.Field<&CameraConfig::keyGameplayAspects>();
    table.Field<&CameraConfig::minGameplayAspect>();
    table.Field<&CameraConfig::hudOrientationBorderX>();
    table.Field<&CameraConfig::hudOrientationBorderY>();
    table.Field<&CameraConfig::hudAdditionalWidthBorderX>();
    table.Field<&CameraConfig::hudAdditionalWidthBorderY>();
    table.Field<&CameraConfig::maxCutsceneAspect>();
    table.Field<&CameraConfig::keyCutsceneAspects>();
    table.Field<&CameraConfig::minCutsceneAspect>();
    table.Field<&CameraConfig::maxMenuAspect>();
    table.Field<&CameraConfig::minMenuAspect>();
}

void CameraConfig::Init() {
    M::CM()->globalCameraConfig = this;
    // The order is widest first: by default the limits are 4 / 3 = 1.33 from the back and 2960 /
    // 1440 = 2.06 from the front.
    const AspectTable shapes = GameplayTable();
    Screen::LimitShape(shapes.back().Value(), shapes.front().Value());
}

AspectTable CameraConfig::GameplayTable() const {
    return TableOf(maxGameplayAspect, keyGameplayAspects, minGameplayAspect);
}

AspectTable CameraConfig::CutsceneTable() const {
    return TableOf(maxCutsceneAspect, keyCutsceneAspects, minCutsceneAspect);
}
