/*
 * Fits the view to the shape of the screen and passes it on to the movement component. The
 * `Init...Calculation` methods choose a view, `CalculateView` turns it into `_fit`, `MoveCamera`
 * adds the scene's offset and scale, and `RawMoveCamera` applies the upper limit. Each frame
 * compares the screen and the window with what was last seen, to fit again or to check the
 * window's shape. `Init` has to come first, as it gives the movement its cameras.
 */
#include "presentation/camera/CameraManager.h"

#include "core/C.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/SpriteRenderer.h"
#include "level/LevelManager.h"
#include "presentation/camera/CameraConfig.h"
#include "presentation/hud/IngameMenu.h"
#include "ui/UIManager.h"

template class Registered<CameraManager>;

namespace {

constexpr float NOTCHED_PHONE_ASPECT = 2436.f / 1125;
constexpr float WINDOW_SETTLING_SECONDS = .5f;

// None while the window is minimised.
std::optional<float> ScreenAspect() {
    const Vec2 size = Screen::Size();
    return size.x > 0 && size.y > 0 ? std::optional(size.x / size.y) : std::nullopt;
}

}  // namespace

void CameraManager::Describe(Class<CameraManager>& table) {
    table.Field<&CameraManager::movement>();
    table.Field<&CameraManager::UICamera>();
    table.Field<&CameraManager::gameplayCamera>();
    table.Field<&CameraManager::onTopCamera>();
    table.Field<&CameraManager::ingamePopupsCamera>();
    table.Field<&CameraManager::toolsCamera>();
    table.Field<&CameraManager::minigamePopupCamera1024x768>();
}

void CameraManager::Init() {
    // The gameplay camera stands first because the movement reads the present view from the first
    // entry. Absent cameras are taken out, since the movement dereferences each one.
    movement->cameras = {gameplayCamera, onTopCamera, ingamePopupsCamera, toolsCamera};
    std::erase(movement->cameras, nullptr);
    InitBaseCalculation(true);
}

void CameraManager::InitBaseCalculation(bool instant, Callback onArrived) {
    ResetSceneValues();
    InitCalculation(View::Base, instant, std::move(onArrived));
}

void CameraManager::InitMenuCalculation(bool instant, Callback onArrived) {
    ResetSceneValues();
    InitCalculation(View::Menu, instant, std::move(onArrived));
}

void CameraManager::InitIngameCalculation(bool instant, Callback onArrived) {
    ResetSceneValues();
    InitCalculation(View::Ingame, instant, std::move(onArrived));
}

void CameraManager::InitCutsceneCalculation(bool instant, Callback onArrived, bool reset) {
    // Without a reset the cutscene's fit keeps the offset and scale that were set before.
    if (reset) ResetSceneValues();
    InitCalculation(View::Cutscene, instant, std::move(onArrived));
}

void CameraManager::InitCalculation(View view, bool instant, Callback onArrived) {
    _view = view;
    CalculateView();
    // During the gameplay part a view that is not instant is only calculated. The cameras stay
    // where they are, but the callback below still runs, so that a caller who waits for it can go
    // on.
    if (instant || !M::LM()->IsGameplayPartCurrent())
        return MoveCamera(instant ? 0 : C::CUTSCENE_ZOOM_TIME, std::move(onArrived));
    if (onArrived) onArrived();
}

void CameraManager::ApplyNewLocalConfig(bool forced) {
    // A minimised window has no aspect, which equals no number, so such a call goes on and fits
    // with the aspect kept from before.
    if (!forced && GetCameraConfig() == _lastAppliedCameraConfig && ScreenAspect() == _currentAspect) return;
    CalculateView();
    // A move under way gets the new goal but keeps its remaining time, and with it its pending
    // callbacks. With none under way this is 0 seconds, and the cameras jump.
    MoveCamera(movement->SecondsLeft());
}

void CameraManager::CalculateView() {
    // Falls back to the last known aspect, or to a square before there is one. It must not stay 0:
    // the fits divide by it, and `OnFrame` takes 0 to mean that nothing has been fitted yet.
    _currentAspect = ScreenAspect().value_or(_currentAspect > 0 ? _currentAspect : 1);
    _lastAppliedCameraConfig = GetCameraConfig();
    const CameraConfig* const config = _lastAppliedCameraConfig;
    // The base view needs neither a table nor the in-game menu, so it works before a configuration
    // is loaded.
    if (_view == View::Base || !config) {
        _fit = FitBaseView(_currentAspect);
        return;
    }
    const AspectTable table = _view == View::Ingame     ? config->GameplayTable()
                              : _view == View::Cutscene ? config->CutsceneTable()
                                                        : config->MenuTable();
    _fit = FitView(table, _currentAspect,
                   {.referenceSize = {M::UI()->ReferenceWidth(), M::UI()->ReferenceHeight()},
                    .shiftsSideways = config->useShiftingHorizontallyCameraAndHUD,
                    .hudWideningAspect = config->HudAdditionalWidthBorderAspect()});
    if (_view != View::Menu) ArrangeIngameMenu(*config, table);
}

void CameraManager::ArrangeIngameMenu(const CameraConfig& config, const AspectTable& table) const {
    IngameMenu& menu = *M::UI()->gamePlayMenu;
    // A screen narrower than the whole table has no entry; the default settings then give offsets
    // of zero.
    const AspectRatioSettings shape = _fit.entry ? table[*_fit.entry] : AspectRatioSettings{};
    menu.ResizeHUDs(_fit.hudGrowth);
    menu.SetBoosterUIOffset(shape.boosterUIOffset);
    if (_view == View::Cutscene) return menu.SetObjectivesCutsceneUIOffset(shape.objectivesUIOffset);

    menu.SetObjectivesUIOffset(shape.objectivesUIOffset);
    // With the default border of 16 / 10.1 = 1.58, a 4:3 screen has the HUD at the bottom and a
    // 16:9 screen at the left.
    if (_currentAspect < config.HudOrientationBorderAspect()) {
        menu.ShowHudHorrizontalBottom();
    } else {
        menu.ShowHudVerticalLeft();
    }
}

void CameraManager::MoveSceneCamera(Vec2 newPosition, float newScale, float seconds, Callback onArrived) {
    scenePosition = newPosition;
    sceneScale = newScale;
    MoveCamera(seconds, std::move(onArrived));
}

void CameraManager::MoveCamera(float seconds, Callback onArrived) {
    // The scale changes the size alone, not the position: a fitted size of 5.1 with a scale of 0.5
    // becomes 2.55 around the same centre.
    RawMoveCamera(_fit.position + scenePosition, _fit.size * sceneScale, seconds, std::move(onArrived));
}

void CameraManager::RawMoveCamera(Vec2 newPosition, float newSize, float seconds, Callback onArrived) {
    // The size is half the visible height, so the top of the view is the position plus the size.
    // With a limit of 8.5 and a size of 5.1 the centre stays at 3.4 or below.
    if (const CameraConfig* config = GetCameraConfig(); config && config->useUpperLimit)
        newPosition.y = std::min(newPosition.y, config->upperLimit - newSize);
    movement->MoveTo(newPosition, newSize, seconds, std::move(onArrived));
}

void CameraManager::ResetSceneValues() {
    scenePosition = {};
    sceneScale = 1;
}

void CameraManager::OnFrame() {
    if (_currentAspect == 0) return;
    if (const auto aspect = ScreenAspect(); aspect && aspect != _currentAspect) ApplyNewLocalConfig(false);
    // The new size is stored while it is compared, so each change is noticed once. It also stops
    // the check already waiting, so the wait counts from the latest change.
    if (const Vec2 size = Screen::WindowSize(); std::exchange(_windowSize, size) != size) {
        _windowCheck.Stop();
        _windowCheck = StartRoutine(KeepWindowInShape());
    }
}

// Pulls neither against the hand that drags the window nor against a desktop that has laid it out.
Routine CameraManager::KeepWindowInShape() {
    do co_await RealSeconds(WINDOW_SETTLING_SECONDS);
    while (Screen::IsWindowHeld());
    // Looked up after the wait, because another configuration may have come into use meanwhile.
    const CameraConfig* const config = GetCameraConfig();
    if (!config || !Screen::HasWindow() || Screen::IsFullScreen()) co_return;
    const Vec2 size = Screen::WindowSize();
    const Vec2 fitted = FitWindow(config->GameplayTable(), size);
    if (fitted != size) Screen::SetSize(static_cast<int>(fitted.x), static_cast<int>(fitted.y));
}

// The first registered configuration whose object is active wins, so among several active ones the
// order of registration decides. The global one is the fallback and may be null.
CameraConfig* CameraManager::GetCameraConfig() const {
    for (CameraConfig* config : _locationCameraConfigs)
        if (config && config->object->IsActiveInHierarchy()) return config;
    return globalCameraConfig;
}

void CameraManager::SetLocationCameraConfig(CameraConfig* config) {
    std::erase(_locationCameraConfigs, nullptr);
    _locationCameraConfigs.push_back(config);
}

bool CameraManager::IsFullyVisible(const Object& rectangle) const {
    return C::IsFullyVisibleFrom(rectangle, *gameplayCamera, nullptr);
}

Vec2 CameraManager::GetCameraBoundaries(const Camera& camera, float margin) {
    return camera.View().Size() / 2 - Vec2{margin, margin};
}

Rect CameraManager::GetCameraConstraints(const Camera& camera) { return camera.View(); }

void CameraManager::ClampToBoundaries(Object& clamped, const Camera& camera, float margin) {
    // Doubling the boundaries gives the whole view less the margin on both sides; the sprite's
    // size comes off that. In a view 10 wide, with a margin of 0.5 and a sprite 2 wide, 7 remain,
    // so the object may be up to 3.5 from the centre.
    const SpriteRenderer* const picture = clamped.Get<SpriteRenderer>();
    const Vec2 room = GetCameraBoundaries(camera, margin) * 2 - (picture ? picture->Bounds().Size() : Vec2{});
    const Vec3 position = clamped.Position();
    clamped.SetPosition({Rect::Around(camera.View().Center(), room).ClosestPoint(position.XY()), position.z});
}

float CameraManager::GetMinBonusLabelCanvasOffset() const {
    const CameraConfig* const config = GetCameraConfig();
    // Both comparisons are exact: the table's entry counts only if its quotient is the very same
    // float, as that of 2436 and 1125 is. A ratio close by gives 0.
    if (!config || _currentAspect != NOTCHED_PHONE_ASPECT) return 0;
    const AspectTable table = config->GameplayTable();
    const auto shape = std::ranges::find(table, _currentAspect, &AspectRatioSettings::Value);
    return shape != table.end() ? shape->minBonusLabelCanvasOffset : 0;
}
