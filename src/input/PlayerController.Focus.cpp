#include "input/PlayerController.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "engine/base/Time.h"
#include "engine/input/Input.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/PagedView.h"
#include "engine/widgets/controls/ScrollView.h"
#include "input/ButtonBlocker.h"
#include "input/FlyingSelectionFrame.h"
#include "input/FocusCone.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "input/cursor/ControllerCursor.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "minigames/MinigamePopup.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "ui/UIManager.h"

namespace {

constexpr float REPEAT_BOOST = 5;  // each repeat comes so many sixtieths of a second sooner than the last

ScrollView* ListAround(const SelectableObject& slot) { return slot.object->FindAbove<ScrollView>(); }

// A focus on a page that glides past would stop the pages there.
bool GlidesPast(const SelectableObject& slot) {
    const PagedView* const pages = slot.object->FindAbove<PagedView>();
    return pages && pages->IsGliding();
}

// While a hint waits for one thing of the place, nothing else there would answer.
bool IsHeldByHint(const SelectableObject& slot) {
    const auto& [event, wanted, action] = M::IN()->GetTutorialBlocker();
    if (!wanted || (!event && !action) || Canvas::Of(*slot.object)) return false;
    const Object* const pressed = slot.GetInteractionGameObject(ActionButtonType::ButtonRight);
    return !pressed || PlayerController::MeantBy(*pressed) != PlayerController::MeantBy(*wanted);
}

}  // namespace

void PlayerController::SetSelectableObject(SelectableObject* target) {
    if (target == _focus) return;
    const InputView* const view = M::IN()->CurrentView();
    if (!view || !view->HasSelectableObject(target))
        return DebugManager::Log("***You are trying to select object that is not inluded in current view!");
    DeselectSelectedObject();
    _followsView = false;
    _focus = target;
    target->OnHover(playerId);
    if (FlyingSelectionFrame* frame = M::IN()->SelectionFrame(playerId)) frame->SetTarget(target);
    // A focus that nobody sees must not move a list.
    ScrollView* const list = InputManager::UsesController() ? ListAround(*target) : nullptr;
    if (list) list->CenterOn(*target->object);
}

void PlayerController::DeselectSelectedObject() {
    _focusPlace.reset();
    if (SelectableObject* focus = std::exchange(_focus, nullptr)) focus->OnDeselect(playerId);
}

bool PlayerController::HidesFocus() const { return InputManager::UsesController() && _awaitsPush; }

// Whoever plays by controller always has a focus: what had it may be gone or hidden, or the pointer had come between.
// The input that brings it back does nothing else.
bool PlayerController::KeepsFocus() {
    TakeToKeys();
    const ControllerCursor* const cursor = M::IN()->controllerCursor;
    if (!InputManager::UsesController() || _awaitsPush || (cursor && cursor->IsActive())) return false;
    const bool acts = _now.event != ActionButtonEventType::None || _now.direction != AxisDirection::None;
    _followsView &= !IsPress() && _now.direction == AxisDirection::None;  // the release of what led here is no act
    const bool follows = _followsView;
    if (_focus && _focus->CanBeSelected()) {
        if (follows) FollowFirstFocus();
        _focusPlace = _focus->GetCenter();
        return false;
    }
    M::IN()->CurrentView()->RefreshView();
    SelectableObject* const next = NextForLostFocus();
    if (!next) {
        M::IN()->DeselectSelectedObject(playerId);
        return false;
    }
    M::IN()->SetSelectableObject(playerId, next);
    if (follows) FollowView();
    _previousDirection = _now.direction;
    return acts;
}

// What a view begins with may come in only after its first frame, as places do on the map and the rows of a list.
void PlayerController::FollowFirstFocus() {
    InputView& view = *M::IN()->CurrentView();
    SelectableObject* const first = view.FirstFocus(playerId);
    if (!first || M::IN()->CheckIfOccupy(first) || GlidesPast(*first)) return;
    if (!view.HasSelectableObject(first)) view.RefreshView();
    SetSelectableObject(first);
    FollowView();
}

// The view's first focus, but beside a row that was removed its neighbour. May be none.
SelectableObject* PlayerController::NextForLostFocus() const {
    std::vector<SelectableObject*> candidates = Candidates();
    std::erase_if(candidates, [](const SelectableObject* slot) { return GlidesPast(*slot); });
    if (candidates.empty()) return nullptr;
    const InputView& view = *M::IN()->CurrentView();
    SelectableObject* const start = view.GetStartSelectableObject();
    if (_focusPlace && (!start || !start->CanBeSelected())) {
        const auto distance = [&](const SelectableObject* slot) { return (slot->GetCenter() - *_focusPlace).Length(); };
        return std::ranges::min(candidates, {}, distance);
    }
    SelectableObject* const first = view.FirstFocus(playerId);
    return std::ranges::count(candidates, first) ? first : candidates.front();
}

std::vector<SelectableObject*> PlayerController::Candidates() const {
    std::vector<SelectableObject*> candidates;
    for (SelectableObject* slot : M::IN()->CurrentView()->GetAllSelectableObjects())
        if (slot && slot->CanBeSelected() && !M::IN()->CheckIfOccupy(slot) && !IsHeldByHint(*slot))
            candidates.push_back(slot);
    return candidates;
}

bool PlayerController::TryHandleCurrentSelectableObject() {
    if (!InputManager::UsesController() || MovesCursor()) return false;
    bool handled = HandleStick();
    if (_focus && _now.button != ActionButtonType::None) handled = HandleFaceButton();
    if (handled) _previousDirection = _now.direction;
    return handled;
}

bool PlayerController::HandleFaceButton() {
    ButtonBlocker& blocker = *M::UI()->buttonBlocker;
    if (!blocker.Covers(*_focus)) return _focus->TryHandleButtonEvent(_now.button, _now.event);
    if (IsConfirm()) blocker.Confirm();
    return true;
}

ControllerCursor* PlayerController::Cursor() const {
    return playerId == 0 || PlaysInFrame() ? M::IN()->controllerCursor.Get() : nullptr;
}

// While the free cursor is on, the focus waits unseen.
bool PlayerController::ShowsFocus() const { return IsActive() && _focus && !(Cursor() && Cursor()->IsActive()); }

bool PlayerController::MovesCursor() {
    ControllerCursor* const cursor = Cursor();
    if (!cursor) return false;
    if (PlaysInFrame() && (_now.direction != AxisDirection::None || IsConfirm())) cursor->SetActive(true);
    if (cursor->IsActive()) cursor->Move(_now.axis);
    return cursor->IsActive();
}

// A push from the middle moves the focus once; in views that allow it, holding repeats that ever faster.
bool PlayerController::HandleStick() {
    if (_now.direction == AxisDirection::None) {
        _currRepeatTime = 0;
        _nextRepeatTime = LONGEST_REPEAT;
        return false;
    }
    bool handled = _focus && _focus->TryHandleDirection(_now.direction, _previousDirection, _now.event);
    const bool repeats = M::IN()->CurrentView()->supportHoldingButton && _currRepeatTime > _nextRepeatTime;
    if (!handled && (repeats || _previousDirection == AxisDirection::None)) {
        handled = TryHandleDirection(_now.axis);
        _nextRepeatTime = std::max(_nextRepeatTime - REPEAT_BOOST / 60, SHORTEST_REPEAT);
        _currRepeatTime = 0;
    }
    _currRepeatTime += Time::RealDelta();
    return handled;
}

bool PlayerController::TryHandleDirection(Vec2 stick) {
    InputView& view = *M::IN()->CurrentView();
    view.RefreshView();
    const std::vector<SelectableObject*> candidates = Candidates();
    if (candidates.empty()) {
        DebugManager::Log("There are no elements attached to current view!");
        return false;
    }
    SelectableObject* next =
        _focus ? FocusCone::FindNext(view, *_focus, stick, candidates) : view.GetDefaultSelectableObject();
    const bool runs = _focus && _previousDirection != AxisDirection::None;
    if (runs && next && ListAround(*next) != ListAround(*_focus)) next = nullptr;  // it stops at the list's end
    if (next) {
        M::IN()->SetSelectableObject(playerId, next);
    } else {
        DebugManager::Log("can't find any selectable object");
    }
    return next != nullptr;
}

void PlayerController::HandleCursorVisibility() const {
    ControllerCursor* const cursor = Cursor();
    if (!cursor || M::MM()->IsPaused() || PlaysInFrame()) return;
    const ButtonState bumper = Input::Action(playerId, "Show Cursor");
    const Timeline* const timeline = M::LM()->currentTimeline;
    if (bumper.wentUp) cursor->SetActive(false);
    if (!bumper.wentDown || cursor->IsActive() || !timeline || timeline->type != TimelineType::Gameplay) return;
    cursor->SetActive(true);
    cursor->SetPosition(_focus ? _focus->GetCenter() : Vec2{});
}

// Both panels stay open while the bumper is held.
void PlayerController::ProcessInputOnObjectivesUI() const {
    const ButtonState bumper = Input::Action(playerId, "Activate Map");
    if ((!bumper.wentDown && !bumper.wentUp) || M::MM()->IsPaused()) return;
    const IngameMenu& menu = *M::UI()->gamePlayMenu;
    for (ObjectivesUI* panel : {menu.objectives, menu.ingameBriefing}) {
        if (!panel || !panel->IsFullyShown() || (panel == menu.objectives && !panel->initialized)) continue;
        if (bumper.wentDown) {
            panel->Open();
        } else {
            panel->Close();
        }
    }
}
