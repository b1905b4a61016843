#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "engine/input/Input.h"
#include "engine/scene/Component.h"
#include "input/InputTypes.h"

class ControllerCursor;
class FlyingSelectionFrame;
class InputView;
class MinigamePopup;
class Object;
class PlayerController;
class SelectableObject;
class TextInput;
class TimelineEvent;
class UITutorialSequence;

// How one player's focus is shown.
struct PlayerConfig {
    Ref<FlyingSelectionFrame> selectionFrame;
    Color color;

    static void Describe(Class<PlayerConfig>& table);
};

// A tutorial's hold on the taps: a press on `object`, or without one any press, finishes the row or runs the action.
struct TutorialBlocker {
    Ref<TimelineEvent> event;
    Ref<Object> object;
    std::function<void()> action = {};
};

// The input hub: it knows which view the players are in and which they came from, and lets each of them act.
class InputManager : public Component {
public:
    void Init();
    bool Initialized() const { return _initialized; }
    void Clear();  // for the loader: there is no level to be tapped, and no script that holds the taps

    InputView* CurrentView() const { return _currentView; }
    void SetView(InputView* view);  // stacks the current one; each view is there once
    void ReturnToPreviousView();    // passes over those that are gone or closed; with none left the current one stays

    void SetSingleplayerInput() { MakeControllers(1); }
    void SetMultiplayerInput() { MakeControllers(Input::PLAYER_COUNT); }
    void ActivateAll();
    void ActivatePlayer(int playerId);
    void DeactivateAll();

    using Controllers = std::vector<std::shared_ptr<PlayerController>>;  // what one does may replace them all
    Controllers GetActiveControllers() const;
    const Controllers& GetAllControllers() const { return _controllers; }

    void SetSelectableObject(int playerId, SelectableObject* target);
    void SetSelectableObject(SelectableObject* target);  // for every active player
    void DeselectSelectedObject(int playerId);
    void DeselectSelectedObjects();
    void ForgetFocus();                                        // also in the views behind
    bool CheckIfOccupy(const SelectableObject* target) const;  // whether it is anybody's focus
    FlyingSelectionFrame* SelectionFrame(int playerId) const;  // may be none

    // Both forms share the object; none for everything lets go.
    void SetTutorialBlocker(TimelineEvent* event, Object* target);
    void SetTutorialAction(Object* target, std::function<void()> action);
    const TutorialBlocker& GetTutorialBlocker() const { return _tutorialBlocker; }
    bool TutorialBlockActive() const { return _tutorialBlockActive || _tutorialBlocker.event; }
    void SetTutorialBlockActive(bool active) { _tutorialBlockActive = active; }
    void ForceTutorialClick();  // as if the player had done what the blocking row waits for

    // While a minigame's frame is open, the pointer goes into it.
    void PassInput(MinigamePopup* popup);
    void ReleaseInput() { PassInput(nullptr); }

    // A widget has taken this frame's click, so the players' next turn is left out.
    void SetInputServedUI(const Object* /*caller*/) { _inputServedUI = true; }
    bool InputServedUI() const { return _inputServedUI; }

    static bool UsesController();  // the game is played with controllers, or by two, and shows the focus
    static Vec2 MousePosition();   // of the pointer, in the world

    AxisDirection GetAxisDirection(Vec2 stick) const;
    AxisDirection AngleToDirection(float degrees) const;  // counter-clockwise from up, -180 to 180
    static AxisDirection GetPreviousDirection(AxisDirection direction);
    static AxisDirection GetNextDirection(AxisDirection direction);  // clockwise

    Routine DebugRay(Vec2 start, Vec2 endA, Vec2 endB);  // shows the two sides of a cone for a moment

    bool controlAllowed = false;            // whether taps reach the level
    bool operativeTutorialBlocker = false;  // a tutorial row plays: taps reach nothing in the world
    Ref<TextInput> activeInputField;        // the last that was selected, while it shows; it may be typed in
    std::vector<Ref<UITutorialSequence>> UITutorialSequences;  // those that show an event

    Ref<ControllerCursor> controllerCursor;  // may be none
    std::vector<PlayerConfig> playerConfigs;
    float diagonalAxisZoneSize = 45;  // degrees of each diagonal direction
    float axisDeadZone = .25f;

    static void Describe(Class<InputManager>& table);

protected:
    void OnFrame() override;

private:
    static constexpr size_t MAX_STACKED_VIEWS = 4;

    void FollowCompany();
    void HandleInput();
    void UpdateControls();
    void ShowFocus() const;
    void MakeControllers(int count);
    void StackCurrentView();
    void OnSetView(InputView* view);

    Controllers _controllers;  // by player
    Ref<InputView> _currentView;
    std::deque<Ref<InputView>> _viewStack;  // the oldest first
    TutorialBlocker _tutorialBlocker;
    bool _tutorialBlockActive = false;
    bool _inputServedUI = false;
    bool _initialized = false;
    std::optional<ButtonLabels> _labels;  // of the first player's controller, as the hints show them
};
