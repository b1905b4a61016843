#pragma once

#include "engine/scene/Component.h"
#include "presentation/camera/CameraMovement.h"
#include "presentation/camera/ViewFit.h"

class CameraConfig;

// Fits the view to the screen, and adds to it what level scripts ask for. The gameplay camera is the main one.
class CameraManager : public Component {
public:
    using Callback = CameraMovement::Callback;

    void Init();

    // Each chooses the table that fits the view from now on. Unless `instant`, the way there takes a second; while
    // the gameplay part is current it is left to the next move.
    void InitBaseCalculation(bool instant, Callback onArrived = {});
    void InitMenuCalculation(bool instant, Callback onArrived = {});
    void InitIngameCalculation(bool instant, Callback onArrived = {});
    void InitCutsceneCalculation(bool instant, Callback onArrived = {}, bool reset = true);
    void ApplyNewLocalConfig(bool forced);  // fits again when the screen or the configuration in use has changed

    // See `CameraMovement`, which does the moving.
    void MoveSceneCamera(Vec2 newPosition, float newScale, float seconds, Callback onArrived = {});
    void MoveCamera(float seconds, Callback onArrived = {});  // to the fitted view, with the scene's offset and scale
    void RawMoveCamera(Vec2 newPosition, float newSize, float seconds, Callback onArrived = {});
    void ResetSceneValues();
    bool IsMoving() const { return movement->IsMoving(); }

    CameraConfig* GetCameraConfig() const;  // the one in use; none before the configuration is loaded
    void SetLocationCameraConfig(CameraConfig* config);

    Camera* MainCamera() const { return gameplayCamera; }
    float CurrentAspect() const { return _currentAspect; }
    bool IsFullyVisible(const Object& rectangle) const;                   // to the gameplay camera
    static Vec2 GetCameraBoundaries(const Camera& camera, float margin);  // half the view's size, less the margin
    static Rect GetCameraConstraints(const Camera& camera);
    static void ClampToBoundaries(Object& clamped, const Camera& camera, float margin);  // with all of its sprite
    float GetMinBonusLabelCanvasOffset() const;

    Ref<CameraConfig> globalCameraConfig;
    Ref<CameraMovement> movement;

    // What a level's script has added to the fitted view: an offset, and a factor of its size.
    Vec2 scenePosition;
    float sceneScale = 1;

    // One camera may serve as several of these.
    Ref<Camera> UICamera, gameplayCamera, minigamePopupCamera1024x768;
    Ref<Camera> onTopCamera, ingamePopupsCamera, toolsCamera;  // keep the gameplay camera's view; may be none

    static void Describe(Class<CameraManager>& table);

protected:
    void OnFrame() override;

private:
    enum class View { Base, Menu, Ingame, Cutscene };

    void InitCalculation(View view, bool instant, Callback onArrived);
    void CalculateView();
    void ArrangeIngameMenu(const CameraConfig& config, const AspectTable& table) const;
    Routine KeepWindowInShape();

    View _view = View::Base;
    ViewFit _fit;
    float _currentAspect = 0;  // of the screen when the view was last fitted; 0 before `Init`
    std::vector<Ref<CameraConfig>> _locationCameraConfigs;
    Ref<CameraConfig> _lastAppliedCameraConfig;

    Vec2 _windowSize;
    RoutineHandle _windowCheck;
};
