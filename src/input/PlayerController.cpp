#include "input/PlayerController.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/AnimationViewer.h"
#include "core/debug/DebugManager.h"
#include "engine/app/Options.h"
#include "engine/input/Bindings.h"
#include "engine/input/Input.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/TextureImage.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/pointer/Pointer.h"
#include "input/ButtonBlocker.h"
#include "input/InputManager.h"
#include "input/cursor/ControllerCursor.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/TimelineEvent.h"
#include "minigames/MinigamePopup.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/hud/IngameMenu.h"
#include "ui/UIManager.h"
#include "ui/components/DefaultButton.h"
#include "ui/popups/ContinuePopup.h"
#include "ui/popups/SettingsPopup.h"

namespace {

// Of those that do something, the first counts.
constexpr std::pair<ActionButtonType, std::string_view> FACE_BUTTONS[] = {
    {ActionButtonType::ButtonDown, "Action Down"},
    {ActionButtonType::ButtonUp, "Action Up"},
    {ActionButtonType::ButtonRight, "Action Right"},
    {ActionButtonType::ButtonLeft, "Action Left"},
};

ActionButtonEventType EventOf(ButtonState state) {
    if (state.wentDown) return ActionButtonEventType::ButtonDown;
    if (state.held) return ActionButtonEventType::ButtonHold;
    return state.wentUp ? ActionButtonEventType::ButtonUp : ActionButtonEventType::None;
}

void PutCursorAway() {
    if (ControllerCursor* cursor = M::IN()->controllerCursor) cursor->SetActive(false);
}

}  // namespace

PlayerController::PlayerController(int playerId) : playerId(playerId), _awaitsPush(playerId >= KEYBOARD_PLAYERS) {
    if (playerId != 0) return;  // what follows happens once, however many play
    EventManager& events = *M::EM();
    const auto release = [](Object* target) {
        if (target) CallMouseEvent(*target, ActionButtonEventType::ButtonUp, 0);
    };
    events.AutoplayTargetFound.Subscribe(this, release);
    events.TutorialClickForced.Subscribe(this, release);
    events.TimelineFinished.Subscribe(this, [](TimelineType type, Timeline*, bool) {
        if (type == TimelineType::Gameplay) PutCursorAway();
    });
    events.ContentLoaded.Subscribe(this, [](ContentType type, ContentType, const std::string&) {
        if (type != ContentType::GamePlay) PutCursorAway();
    });
}

void PlayerController::HandleInput() {
    static constexpr Step STEPS[] = {
        &PlayerController::Escapes,
        &PlayerController::Pauses,
        &PlayerController::SwitchesDevice,
        &PlayerController::MeetsUITutorial,
        &PlayerController::PressesDefaultButton,
        &PlayerController::KeepsFocus,
        &PlayerController::TryHandleCurrentSelectableObject,
        &PlayerController::GoesBack,
        &PlayerController::ReachesView,
        &PlayerController::ProcessInputInPopup,
        &PlayerController::MeetsBlockingPopup,
        &PlayerController::ReachesForSceneButton,
        &PlayerController::ClosesPrompts,
        &PlayerController::ProcessInputWhileTutorial,
        &PlayerController::ClosesStoryBubble,
        &PlayerController::ReadsOn,
        &PlayerController::ClicksWorld,
    };
    _now = GetInput();
    for (const Step step : STEPS)
        if ((this->*step)()) return;
}

bool PlayerController::IsActive() const {
    const InputView* const view = M::IN()->CurrentView();
    if (!_isActive || !view || view->control == InputView::ControlType::None) return false;
    const bool hasControls = playerId < KEYBOARD_PLAYERS || Input::HasController(playerId);
    return playerId == 0 || (hasControls && view->control == InputView::ControlType::Multiplayer);
}

void PlayerController::Activate() { _isActive = true; }

void PlayerController::Deactivate() {
    _isActive = false;
    DeselectSelectedObject();
}

PlayerController::Reading PlayerController::GetInput() const {
    const Vec2 axis{Input::Axis(playerId, "Move Horizontal"), Input::Axis(playerId, "Move Vertical")};
    const AxisDirection direction = M::IN()->GetAxisDirection(axis);
    const bool pointsWithStick = Cursor() && Cursor()->IsActive();
    for (const auto& [button, action] : FACE_BUTTONS) {
        if (pointsWithStick && button == ActionButtonType::ButtonRight) continue;  // it presses the cursor
        if (const auto event = EventOf(Input::Action(playerId, action)); event != ActionButtonEventType::None)
            return {axis, direction, button, event};
    }
    const auto tap = playerId == 0 ? EventOf(Pointer::Button()) : ActionButtonEventType::None;
    return {axis, direction, ActionButtonType::None, tap};
}

bool PlayerController::Escapes() {
    if (!Input::Action(playerId, "Escape").wentDown) return false;
    C::EscapeContent();
    return true;
}

// The button that opens the pause popup also closes it.
bool PlayerController::Pauses() {
    if (!Input::Action(playerId, "Pause").wentDown) return false;
    SettingsPopup& popup = *M::UI()->settingsPopup;
    if (!popup.IsHalfOpen()) {
        M::UI()->PauseGame();
    } else if (popup.IsInFront()) {
        popup.Close();
    }
    return true;
}

void PlayerController::EndPause() {
    const InputView* const pause = M::UI() ? M::UI()->settingsPopup.Get() : nullptr;
    if (playerId != 0 && pause && M::IN()->CurrentView() == pause) Pauses();
}

// A player without a mouse in sight needs a focus as soon as no default button will do, and so does one who reaches for
// the arrows, or answers a hint with a key.
void PlayerController::TakeToKeys() {
    if (InputManager::UsesController() || Input::IsTyping() || Options::Get("controller") == "off") return;
    const bool leavesMouse = !Input::HasPointer() || M::UI()->buttonBlocker->AwaitsPress();
    const bool pressesKey = IsPress() && _now.button != ActionButtonType::None && leavesMouse;
    if (!pressesKey && _now.direction == AxisDirection::None) return;
    M::IN()->ForgetFocus();  // nobody has seen it
    MainManager::Config->useController = true;
    M::EM()->OnControlsUpdated();
}

// Of two players the first has the mouse, for the interface.
bool PlayerController::SwitchesDevice() {
    if (!InputManager::UsesController()) return false;
    if (M::MM()->gameplayType != GameplayType::Multiplayer) HandleCursorVisibility();
    if (playerId == 0 && Input::Mouse().wentDown) {
        M::IN()->DeselectSelectedObject(playerId);
        _awaitsPush = true;
    } else if (_now.button != ActionButtonType::None || _now.direction != AxisDirection::None) {
        _awaitsPush = false;
    }
    return false;
}

bool PlayerController::MeetsUITutorial() {
    ButtonBlocker& blocker = *M::UI()->buttonBlocker;
    if (!blocker.object->IsActiveInHierarchy() || !blocker.AwaitsPress()) return false;
    if (blocker.IsUnread()) return true;
    TakeToKeys();
    if (IsConfirm()) {
        blocker.Confirm();
    } else if (IsPress() && _now.button == ActionButtonType::ButtonDown) {
        blocker.Decline();
    }
    return true;
}

bool PlayerController::GoesBack() {
    if (!InputManager::UsesController() || _now.button != ActionButtonType::ButtonDown || !IsPress()) return false;
    if (!M::IN()->CurrentView()->IsLeftByBack()) return false;
    C::EscapeContent();
    return true;
}

// Where a focus is shown, it gets the press.
bool PlayerController::PressesDefaultButton() {
    const bool isFocusShown = InputManager::UsesController() && _focus;
    return playerId == 0 && IsConfirm() && !isFocusShown && DefaultButton::PressInFront();
}

bool PlayerController::ReachesView() {
    const AxisDirection previous = std::exchange(_previousDirection, _now.direction);
    ProcessInputOnObjectivesUI();
    InputView* const view = M::IN()->CurrentView();
    bool handled = false;
    if (view && _now.button != ActionButtonType::None) {
        handled = view->ProcessInputForDontRequireSelectButtons(_now.button, _now.event);
    } else if (view && _now.direction != AxisDirection::None) {
        handled = view->ProcessDirectionInputForDontRequireSelectButtons(_now.direction, previous, _now.event);
    }
    return handled || _now.event == ActionButtonEventType::None;  // all further steps are about clicks
}

bool PlayerController::PlaysInFrame() {
    const MinigamePopup* const frame = M::UI()->minigamePopup1024x768;
    return frame && frame->IsInFront();
}

bool PlayerController::ProcessInputInPopup() {
    if (!PlaysInFrame()) return false;
    if (_now.button != ActionButtonType::None) return true;
    if (const auto action = M::IN()->GetTutorialBlocker().action) action();
    M::UI()->minigamePopup1024x768->Click(_now.event);
    return true;
}

bool PlayerController::MeetsBlockingPopup() {
    const AnimationViewer* const viewer = M::DM()->animationViewer;
    if (viewer && viewer->object->IsActiveInHierarchy()) return true;
    return std::ranges::any_of(M::UI()->openPopups, [](const Popup* popup) {
        return popup && popup->blockGameplayControl && popup->object->IsActiveInHierarchy();
    });
}

// Whoever reaches for a button of the scene does not read on. A curtain takes the release that would be the click, and
// "Skip" is seen through it for a while. Behind the one that falls as the scene is left, there is nothing to skip.
bool PlayerController::ReachesForSceneButton() {
    const IngameMenu& menu = *M::UI()->gamePlayMenu;
    const auto isMeant = [this](const Object& button) {
        return _now.button == ActionButtonType::None && button.IsActiveInHierarchy() &&
               Canvas::ScreenRect(button).Contains(Pointer::Position());
    };
    const bool skips = isMeant(*menu.skipButton->object);
    const bool isCovered = M::UI()->curtain->object->IsActiveInHierarchy() && !M::MM()->IsLoadingScene();
    if (skips && isCovered && _now.event == ActionButtonEventType::ButtonUp) menu.skipButton->OnClick({});
    return skips || isMeant(*menu.menuButton->object);
}

bool PlayerController::ClosesPrompts() {
    if (!IsPress()) return false;
    const Ref<ContinuePopup> hint = M::UI()->clickToContinueTutorialPopup.As<ContinuePopup>();
    if (hint->HasJustOpened()) return true;
    hint->CloseIfListed();
    M::UI()->clickToContinuePopup->CloseIfListed();
    return false;
}

bool PlayerController::ProcessInputWhileTutorial() {
    InputManager& hub = *M::IN();
    const auto [event, target, action] = hub.GetTutorialBlocker();
    if (!event && !target && !action) return false;
    if (!IsPress() || (!event && !action) || (target && !Reaches(*target))) return true;

    const bool heldByRow = event != nullptr;
    if (heldByRow) {
        hub.SetTutorialBlocker(nullptr, nullptr);
        event->Finish();
    }
    if (target) CallMouseEvent(*target, ActionButtonEventType::ButtonDown, playerId);
    if (!heldByRow) action();
    return true;
}

bool PlayerController::ClosesStoryBubble() {
    if (!IsPress() || !M::LM()->storyBubble) return false;
    M::LM()->storyBubble = false;
    M::UI()->bubbleCanvas->HideAllBubbles();
    return true;
}

bool PlayerController::ReadsOn() {
    Timeline* const script = M::LM()->currentTimeline;
    return IsPress() && script && script->ReadOn();
}

// Between the hints of a tutorial its lines can be read on, but nothing else can be done.
bool PlayerController::ClicksWorld() {
    if (M::IN()->TutorialBlockActive() || M::IN()->operativeTutorialBlocker) return true;
    Object* const target = GetTargetGameObject();
    if (target) CallMouseEvent(*target, _now.event, playerId);
    return true;
}
