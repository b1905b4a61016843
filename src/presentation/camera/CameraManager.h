#pragma once

#include <functional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Camera;
class CameraConfig;

// Fits what is shown to the screen.
class CameraManager : public Component {
public:
    // A screen shape, and the view that suits it.
    struct AspectRatioSettings {
        float Value() const { return aspectX / aspectY; }

        float aspectX = 16, aspectY = 9;
        float cameraSize = 0;  // half the visible height, in units of the world
        Vec2 cameraPosition;
    };

    void Init();

    // The view of the menus: the whole reference size around the origin, and more of it along one axis.
    void InitMenuCalculation(bool instant, std::function<void()> onArrived = {});

    bool IsFullyVisible(const Object& rectangle) const;  // to the gameplay camera

    CameraConfig* GetCameraConfig() const;  // the one in use

    Ref<CameraConfig> globalCameraConfig;

    // What a level's script has added to the fitted view: an offset, and a factor of its size.
    Vec2 scenePosition;
    float sceneScale = 1;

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
