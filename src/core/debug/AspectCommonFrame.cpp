/*
 * Fits the object each frame to the area that the cutscene shapes of the current camera
 * configuration share. The width comes from the narrowest shape met so far and the height from the
 * smallest camera size, so CalculateSize has to gather both before DrawFrame uses them.
 */
#include "core/debug/AspectCommonFrame.h"

#include "core/C.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "presentation/camera/CameraConfig.h"
#include "presentation/camera/CameraManager.h"

template class Registered<AspectCommonFrame>;

void AspectCommonFrame::ToggleDisplay() { object->SetActive(!object->IsActiveSelf()); }

void AspectCommonFrame::DrawFrame() {
    const CameraManager& cameras = *M::CM();
    CameraConfig* const config = cameras.GetCameraConfig();
    if (!config) return;
    CalculateSize(*config);
    // At a scene scale of 1, a narrowest ratio of 1.5 with camera size 5 has height 10 and gives
    // width 15; a smallest size of 4 gives height 8.
    const Vec2 units{_minAspectHeight * _minAspectRatio, _minSize * cameras.sceneScale * 2};
    object->SetSize(units * float{C::PIXEL_PER_UNIT});
    object->SetPosition({cameras.scenePosition + _shift, 0});
}

void AspectCommonFrame::CalculateSize(CameraConfig& config) {
    // The smallest size starts over here, or a smaller one from the last configuration would stay.
    if (_lastCameraConfig != &config) _minSize = UNSEEN;
    _lastCameraConfig = &config;
    _shift.y = config.maxCutsceneAspect.cameraPosition.y;
    GetBordersFromCameraSettings(config.maxCutsceneAspect);
    GetBordersFromCameraSettings(config.minCutsceneAspect);
}

void AspectCommonFrame::GetBordersFromCameraSettings(const AspectRatioSettings& settings) {
    _minSize = std::min(_minSize, settings.cameraSize);
    if (settings.Value() >= _minAspectRatio) return;
    _minAspectRatio = settings.Value();
    _minAspectHeight = settings.cameraSize * M::CM()->sceneScale * 2;
    _shift.x = settings.cameraPosition.x;
}
