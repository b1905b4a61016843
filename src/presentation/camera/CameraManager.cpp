#include "presentation/camera/CameraManager.h"

#include "core/C.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "presentation/camera/CameraConfig.h"

template class Registered<CameraManager>;

void CameraManager::Describe(Class<CameraManager>& table) {
    table.Field("UICamera", &CameraManager::UICamera);
    table.Field("gameplayCamera", &CameraManager::gameplayCamera);
    table.Field("onTopCamera", &CameraManager::onTopCamera);
    table.Field("ingamePopupsCamera", &CameraManager::ingamePopupsCamera);
    table.Field("toolsCamera", &CameraManager::toolsCamera);
    table.Field("staticCamera", &CameraManager::staticCamera);
    table.Field("minigamePopupCamera1024x768", &CameraManager::minigamePopupCamera1024x768);
}

void CameraManager::Init() { FitView(); }

void CameraManager::InitMenuCalculation(bool, std::function<void()> onArrived) {
    gameplayCamera->object->SetPosition({{}, gameplayCamera->object->Position().z});
    FitView();
    if (onArrived) onArrived();
}

bool CameraManager::IsFullyVisible(const Object& rectangle) const {
    return C::IsFullyVisibleFrom(rectangle, *gameplayCamera, nullptr);
}

CameraConfig* CameraManager::GetCameraConfig() const { return globalCameraConfig; }

void CameraManager::OnFrame() {
    if (_currentAspect != 0 && _currentAspect != gameplayCamera->Aspect()) FitView();
}

void CameraManager::FitView() {
    _currentAspect = gameplayCamera->Aspect();
    const Vec2 least = Screen::REFERENCE_SIZE / PIXELS_PER_UNIT;
    gameplayCamera->halfHeight = std::max(least.y, least.x / _currentAspect) / 2;
}
