#include "input/InputManager.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "engine/app/Options.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/controls/TextInput.h"
#include "engine/widgets/pointer/Pointer.h"
#include "input/FlyingSelectionFrame.h"
#include "input/LineDrawer.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "input/cursor/ControllerCursor.h"
#include "input/tutorials/UITutorialSequence.h"
#include "level/timeline/TimelineEvent.h"
#include "minigames/MinigamePopup.h"
#include "presentation/camera/CameraManager.h"
#include "ui/UIManager.h"

template class Registered<InputManager>;

namespace {

constexpr int DIRECTION_COUNT = 8;
constexpr Color DEBUG_RED = Color::Hex(0xff0000);

AxisDirection TurnedBy(AxisDirection direction, int eighths) {
    if (direction == AxisDirection::None) return direction;
    return static_cast<AxisDirection>((static_cast<int>(direction) - 1 + eighths + DIRECTION_COUNT) % DIRECTION_COUNT +
                                      1);
}

}  // namespace

void PlayerConfig::Describe(Class<PlayerConfig>& table) {
    table.Field<&PlayerConfig::selectionFrame>();
    table.Field<&PlayerConfig::color>();
}

void InputManager::Describe(Class<InputManager>& table) {
    table.Field<&InputManager::controllerCursor>();
    table.Field<&InputManager::playerConfigs>();
    table.Field<&InputManager::diagonalAxisZoneSize>();
    table.Field<&InputManager::axisDeadZone>();
}

void InputManager::Init() {
    SetSingleplayerInput();
    Input::ControllerFound().Subscribe(this, [this](int) { UpdateControls(); });
    Input::ControllerLost().Subscribe(this, [this](int player) {
        const bool plays = player == 0 || M::MM()->gameplayType == GameplayType::Multiplayer;
        const bool wasInUse = plays && player < std::ssize(_controllers) && !_controllers[player]->HidesFocus();
        if (UsesController() && wasInUse) M::UI()->PauseGame();
        if (player < std::ssize(_controllers) && !_controllers[player]->IsActive()) DeselectSelectedObject(player);
        UpdateControls();
    });
    UpdateControls();
    _initialized = true;
}

// Whoever plugs a controller in wants to play with it, unless the command line says otherwise.
void InputManager::UpdateControls() {
    bool isPresent = false;
    for (int player = 0; player < Input::PLAYER_COUNT; ++player) isPresent |= Input::HasController(player);
    const std::string wish = Options::Get("controller");
    if (wish == "on" || (wish.empty() && isPresent)) MainManager::Config->useController = true;

    _labels = Input::LabelsOf(0);
    M::EM()->OnControlsUpdated();
}

void InputManager::Clear() {
    controlAllowed = _tutorialBlockActive = operativeTutorialBlocker = false;
    SetTutorialBlocker(nullptr, nullptr);
}

void InputManager::SetView(InputView* view) {
    if (view == _currentView) return;
    std::erase(_viewStack, view);
    if (!_currentView.As<UITutorialSequence>()) StackCurrentView();
    OnSetView(view);
}

void InputManager::ReturnToPreviousView() {
    std::erase_if(_viewStack, [](const InputView* view) { return !view || !view->CanBeReturnedTo(); });
    if (_viewStack.empty()) return;
    const Ref<InputView> previous = _viewStack.back();
    _viewStack.pop_back();
    OnSetView(previous);
    previous->OnViewReturn();
}

void InputManager::StackCurrentView() {
    _viewStack.push_back(_currentView);
    for (const auto& player : GetActiveControllers())
        _currentView->SaveLastSeenSelectableObject(player->playerId, player->ChosenObject());
    DeselectSelectedObjects();
    if (_viewStack.size() <= MAX_STACKED_VIEWS) return;
    if (_viewStack.front()) _viewStack.front()->Reset();
    _viewStack.pop_front();
}

void InputManager::OnSetView(InputView* view) {
    _currentView = view;
    if (controllerCursor) controllerCursor->SetActive(false);
    view->RefreshView();
    view->OnViewActivate();
    for (const auto& player : GetActiveControllers()) {
        SelectableObject* const last = view->LastSelectableObject(player->playerId);
        SelectableObject* const focus = last ? last : view->FirstFocus(player->playerId);
        if (focus && !CheckIfOccupy(focus) && !player->HidesFocus()) {
            player->SetSelectableObject(focus);
        } else {
            player->DeselectSelectedObject();
        }
        if (!last) player->FollowView();
    }
}

void InputManager::MakeControllers(int count) {
    DeactivateAll();
    _controllers.clear();
    for (int player = 0; player < count; ++player) _controllers.push_back(std::make_shared<PlayerController>(player));
    ActivateAll();
}

void InputManager::ActivateAll() {
    for (const auto& controller : _controllers) controller->Activate();
}

// A message may be shown before `Init`, when there is no controller yet.
void InputManager::ActivatePlayer(int playerId) {
    if (playerId < std::ssize(_controllers)) _controllers[playerId]->Activate();
}

void InputManager::DeactivateAll() {
    for (const auto& controller : _controllers) controller->Deactivate();
}

InputManager::Controllers InputManager::GetActiveControllers() const {
    Controllers active;
    std::ranges::copy_if(_controllers, std::back_inserter(active), &PlayerController::IsActive);
    return active;
}

void InputManager::SetSelectableObject(int playerId, SelectableObject* target) {
    _controllers.at(playerId)->SetSelectableObject(target);
}

void InputManager::SetSelectableObject(SelectableObject* target) {
    for (const auto& player : GetActiveControllers()) player->SetSelectableObject(target);
}

void InputManager::DeselectSelectedObject(int playerId) { _controllers.at(playerId)->DeselectSelectedObject(); }

void InputManager::DeselectSelectedObjects() {
    for (int player = 0; player < std::ssize(_controllers); ++player) DeselectSelectedObject(player);
}

void InputManager::ForgetFocus() {
    DeselectSelectedObjects();
    for (InputView* view : _viewStack)
        if (view) view->Reset();
}

bool InputManager::CheckIfOccupy(const SelectableObject* target) const {
    return std::ranges::count(_controllers, target, &PlayerController::CurSelectedObject) > 0;
}

FlyingSelectionFrame* InputManager::SelectionFrame(int playerId) const {
    return playerId < std::ssize(playerConfigs) ? playerConfigs[playerId].selectionFrame.Get() : nullptr;
}

void InputManager::ShowFocus() const {
    const bool isPlayed = UsesController() && !M::MM()->IsBetweenContents();
    // Where any press goes on, neither cursor nor frame lies over what there is to read.
    const MinigamePopup* const minigame = M::UI()->minigamePopup1024x768;
    const bool readsLetter = minigame && minigame->ShowsLetter();
    const bool anyPressCounts = M::UI()->clickToContinueTutorialPopup->IsListed();
    M::UI()->cursorCanvas->SetEnabled(isPlayed && !readsLetter);
    M::UI()->controllerHintCanvas->SetEnabled(isPlayed);
    for (int player = 0; player < std::ssize(playerConfigs); ++player) {
        FlyingSelectionFrame* const frame = playerConfigs[player].selectionFrame;
        if (!frame) continue;
        const bool hasFocus = player < std::ssize(_controllers) && _controllers[player]->ShowsFocus();
        frame->ChangeFrameVisibility(isPlayed && hasFocus && !anyPressCounts);
        frame->Color(playerConfigs[player].color);
    }
}

void InputManager::SetTutorialBlocker(TimelineEvent* event, Object* target) {
    _tutorialBlocker.event = event;
    _tutorialBlocker.object = target;
}

void InputManager::SetTutorialAction(Object* target, std::function<void()> action) {
    _tutorialBlocker.object = target;
    _tutorialBlocker.action = std::move(action);
}

void InputManager::ForceTutorialClick() {
    const TutorialBlocker blocker = _tutorialBlocker;
    if (!blocker.event) return;
    SetTutorialBlocker(nullptr, nullptr);
    blocker.event->Finish();
    if (blocker.object) M::EM()->OnTutorialClickForced(blocker.object);
}

void InputManager::PassInput(MinigamePopup* popup) {
    if (!controllerCursor) return;
    controllerCursor->SetActive(popup && UsesController());
    if (popup) controllerCursor->SetPosition(popup->object->WorldBounds().Center());
}

bool InputManager::UsesController() {
    return MainManager::Config &&
           (MainManager::Config->useController || M::MM()->gameplayType == GameplayType::Multiplayer);
}

Vec2 InputManager::MousePosition() { return M::CM()->MainCamera()->ScreenToWorld(Pointer::Position()); }

AxisDirection InputManager::GetAxisDirection(Vec2 stick) const {
    if (stick.Length() <= axisDeadZone) return AxisDirection::None;
    return AngleToDirection(std::atan2(-stick.x, stick.y) / RADIANS_PER_DEGREE);
}

// Clockwise from south, where straight and diagonal sectors take turns.
AxisDirection InputManager::AngleToDirection(float degrees) const {
    const float straight = 90 - diagonalAxisZoneSize;
    float boundary = 180 - straight / 2;
    for (int sector = 0; sector < DIRECTION_COUNT; ++sector) {
        if (degrees > boundary) return TurnedBy(AxisDirection::S, sector);
        boundary -= sector % 2 == 0 ? diagonalAxisZoneSize : straight;
    }
    return AxisDirection::S;
}

AxisDirection InputManager::GetPreviousDirection(AxisDirection direction) { return TurnedBy(direction, -1); }
AxisDirection InputManager::GetNextDirection(AxisDirection direction) { return TurnedBy(direction, 1); }

Routine InputManager::DebugRay(Vec2 start, Vec2 endA, Vec2 endB) {
    const Ref<Object> lines[] = {LineDrawer::DrawLineInGameView(*object, start, endA, DEBUG_RED),
                                 LineDrawer::DrawLineInGameView(*object, start, endB, DEBUG_RED)};
    co_await RealSeconds(.1f);
    for (Object* line : lines) line->Destroy();
}

// Whoever comes back to the main menu after an evening for two may be alone.
void InputManager::FollowCompany() {
    const bool isForTwo =
        M::MM()->gameplayType == GameplayType::Multiplayer && M::MM()->GetContentType() != ContentType::MainMenu;
    const bool actTogether = GetActiveControllers().size() > 1;
    Input::SetCompany(actTogether ? Company::Together : isForTwo ? Company::Led : Company::Alone);
    if (_labels != Input::LabelsOf(0)) UpdateControls();
}

void InputManager::HandleInput() {
    const Controllers active = GetActiveControllers(), all = _controllers;
    for (const auto& player : all)
        if (std::ranges::count(active, player) == 0) player->EndPause();
    for (const auto& player : active)
        if (player->IsActive()) player->HandleInput();  // an earlier one may have deactivated it
}

void InputManager::OnFrame() {
    if (!_initialized) return;
    if (activeInputField && !activeInputField->IsActiveAndEnabled()) activeInputField = nullptr;
    FollowCompany();
    if (!_inputServedUI) HandleInput();
    _inputServedUI = false;  // last, so that a click which a player made just now costs nobody the next frame
    ShowFocus();
}
