#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Camera;
class CameraConfig;

// Fits what is shown to the screen.
class CameraManager : public Component {
public:
    void Init();

    // The view of the menus: the whole reference size around the origin, and more of it along one axis.
    void InitMenuCalculation(bool instant, std::function<void()> onArrived = {});

    bool IsFullyVisible(const Object& rectangle) const;  // to the gameplay camera

    Ref<CameraConfig> globalCameraConfig;

    // One camera may serve as several of these.
    Ref<Camera> UICamera, gameplayCamera, onTopCamera, ingamePopupsCamera, toolsCamera, staticCamera;
    Ref<Camera> minigamePopupCamera1024x768;

    static void Describe(Class<CameraManager>& table);

protected:
    void OnFrame() override;

private:
    void FitView();

    float _currentAspect = 0;  // of the screen when the view was last fitted; 0 before `Init`
};
