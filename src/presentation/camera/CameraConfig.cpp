#include "presentation/camera/CameraConfig.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/graphics/Screen.h"
#include "presentation/camera/CameraManager.h"

template class Registered<CameraConfig>;

namespace {

AspectTable TableOf(const AspectRatioSettings& widest, AspectTable keys, const AspectRatioSettings& narrowest) {
    keys.insert(keys.begin(), widest);
    keys.push_back(narrowest);
    return keys;
}

}  // namespace

void CameraConfig::Describe(Class<CameraConfig>& table) {
    table.Field("useShiftingHorizontallyCameraAndHUD", &CameraConfig::useShiftingHorizontallyCameraAndHUD);
    table.Field("useUpperLimit", &CameraConfig::useUpperLimit);
    table.Field("upperLimit", &CameraConfig::upperLimit);
    table.Field("maxGameplayAspect", &CameraConfig::maxGameplayAspect);
    table.Field("keyGameplayAspects", &CameraConfig::keyGameplayAspects);
    table.Field("minGameplayAspect", &CameraConfig::minGameplayAspect);
    table.Field("hudOrientationBorderX", &CameraConfig::hudOrientationBorderX);
    table.Field("hudOrientationBorderY", &CameraConfig::hudOrientationBorderY);
    table.Field("hudAdditionalWidthBorderX", &CameraConfig::hudAdditionalWidthBorderX);
    table.Field("hudAdditionalWidthBorderY", &CameraConfig::hudAdditionalWidthBorderY);
    table.Field("maxCutsceneAspect", &CameraConfig::maxCutsceneAspect);
    table.Field("keyCutsceneAspects", &CameraConfig::keyCutsceneAspects);
    table.Field("minCutsceneAspect", &CameraConfig::minCutsceneAspect);
    table.Field("maxMenuAspect", &CameraConfig::maxMenuAspect);
    table.Field("minMenuAspect", &CameraConfig::minMenuAspect);
}

void CameraConfig::Init() {
    M::CM()->globalCameraConfig = this;
    const AspectTable shapes = GameplayTable();
    Screen::LimitShape(shapes.back().Value(), shapes.front().Value());
}

AspectTable CameraConfig::GameplayTable() const {
    return TableOf(maxGameplayAspect, keyGameplayAspects, minGameplayAspect);
}

AspectTable CameraConfig::CutsceneTable() const {
    return TableOf(maxCutsceneAspect, keyCutsceneAspects, minCutsceneAspect);
}
