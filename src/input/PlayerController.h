#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "input/InputTypes.h"

class ClickCallback;
class Collider;
class ControllerCursor;
class Object;
class SelectableObject;

// One player: reads what that player does, decides what it means, and holds that player's focus.
// PlayerController.cpp has the order in which input is offered around, PlayerController.Clicks.cpp what a click in the
// world reaches, and PlayerController.Focus.cpp what stick and face buttons do.
class PlayerController : public Tracked {
public:
    static constexpr float INPUT_RADIUS = .3f;  // a tap reaches this far, in units of the world

    explicit PlayerController(int playerId);

    const int playerId;

    void HandleInput();
    void EndPause();  // as a partner may, who has no other say in its popup

    // Activated, the current view lets this player act, and there is something in hand to act with.
    bool IsActive() const;
    void Activate();
    void Deactivate();

    SelectableObject* CurSelectedObject() const { return _focus; }
    void SetSelectableObject(SelectableObject* target);  // refused unless the current view lists it
    void DeselectSelectedObject();
    SelectableObject* ChosenObject() const { return _followsView ? nullptr : _focus.Get(); }
    void FollowView() { _followsView = true; }  // until the player acts, to what becomes the view's first focus

    bool ShowsFocus() const;
    bool HidesFocus() const;  // until the player uses the controller

    static bool PlaysInFrame();        // the pointer belongs to an open minigame
    ControllerCursor* Cursor() const;  // the first player's; in an open minigame everybody's

    // Sends an operative, finds the critter, nudges an actor or calls a `ClickCallback`: whatever the object is.
    static void CallMouseEvent(Object& target, ActionButtonEventType event, int playerIndex);

    // Which of several colliders a tap means: the nearest, unless the open orders need another next. May be none.
    static Collider* GetBestTarget(Vec2 tap, std::span<Collider* const> colliders);

    // The place that a tap on the object means: a guest's bubble stands for that guest's place.
    static const Object* MeantBy(const Object& tapped);

private:
    // What the player does in one frame. Without a face button, the event is that of the pointer.
    struct Reading {
        Vec2 axis;
        AxisDirection direction = AxisDirection::None;
        ActionButtonType button = ActionButtonType::None;
        ActionButtonEventType event = ActionButtonEventType::None;
    };
    using Step = bool (PlayerController::*)();  // answers whether the input is used up

    static constexpr float LONGEST_REPEAT = .4f, SHORTEST_REPEAT = .09f;  // seconds between moves of a held stick

    Reading GetInput() const;
    bool IsPress() const { return _now.event == ActionButtonEventType::ButtonDown; }
    bool IsConfirm() const { return IsPress() && _now.button == ActionButtonType::ButtonRight; }

    void TakeToKeys();

    bool Escapes();
    bool Pauses();
    bool SwitchesDevice();
    bool MeetsUITutorial();
    bool PressesDefaultButton();
    bool KeepsFocus();
    bool TryHandleCurrentSelectableObject();
    bool GoesBack();
    bool ReachesView();
    bool ProcessInputInPopup();
    bool MeetsBlockingPopup();
    bool ReachesForSceneButton();
    bool ClosesPrompts();
    bool ProcessInputWhileTutorial();
    bool ClosesStoryBubble();
    bool ReadsOn();  // past the narrator's words
    bool ClicksWorld();

    Object* GetTargetGameObject() const;
    bool FramesMiddleOf(const Object& wanted) const;
    bool Reaches(const Object& wanted) const;  // while a hint lets nothing else be tapped

    void HandleCursorVisibility() const;
    void ProcessInputOnObjectivesUI() const;
    void FollowFirstFocus();
    bool MovesCursor();
    bool HandleStick();
    bool HandleFaceButton();
    bool TryHandleDirection(Vec2 stick);
    std::vector<SelectableObject*> Candidates() const;
    SelectableObject* NextForLostFocus() const;

    bool _isActive = false;
    bool _awaitsPush;  // no focus until the controller is used: at first for players 3 and 4, and after the mouse
    bool _followsView = false;
    Ref<SelectableObject> _focus;
    std::optional<Vec2> _focusPlace;  // where the focus was last seen
    Reading _now;
    AxisDirection _previousDirection = AxisDirection::None;
    float _currRepeatTime = 0, _nextRepeatTime = LONGEST_REPEAT;
};
