#include "engine/widgets/controls/Control.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/pointer/Selection.h"

void StateColors::Describe(Class<StateColors>& table) {
    table.Field<&StateColors::normal>();
    table.Field<&StateColors::highlighted>();
    table.Field<&StateColors::pressed>();
    table.Field<&StateColors::selected>();
    table.Field<&StateColors::disabled>();
    table.Field<&StateColors::multiplier>();
    table.Field<&StateColors::fadeSeconds>();
}

void Control::Describe(Class<Control>& table) {
    table.Field<&Control::interactable>();
    table.Field<&Control::selectOnPress>();
    table.Field<&Control::colors>();
    table.Field<&Control::tinted>();
    table.Operation("Select", &Control::Select);
    table.Operation("SetInteractable", [](Control& control, bool value) { control.interactable = value; });
}

bool Control::IsInteractable() const { return interactable && Surroundings::Of(*object).interactable; }

bool Control::AnswersPress() const {
    const Surroundings around = Surroundings::Of(*object);
    return interactable && around.interactable && around.takesPointers;
}

bool Control::IsSelected() const { return Selection::Current() == this; }
void Control::Select() { Selection::Set(this); }

void Control::OnPointerDown(const PointerEvent&) {
    _held = true;
    if (selectOnPress && IsInteractable()) Select();
}

void Control::OnPointerUp(const PointerEvent&) { _held = false; }
void Control::OnPointerEnter(const PointerEvent&) { _hovered = true; }
void Control::OnPointerExit(const PointerEvent&) { _hovered = false; }
void Control::OnSelect() { _showsSelected = true; }
void Control::OnDeselect() { _showsSelected = false; }

void Control::Refresh(const Surroundings& surroundings) {
    const bool wasHidden = std::exchange(_refreshedFrame, Time::FrameNumber()) < Time::FrameNumber() - 1;
    const State state = StateWithin(surroundings);
    if (std::exchange(_state, state) != state && tinted) {
        _fadeFrom = tinted->tint;
        _fadeTime = 0;
    }
    _fadeTime = wasHidden ? colors.fadeSeconds : _fadeTime + Time::RealDelta();
    if (!tinted) return;
    const float progress = _fadeTime < colors.fadeSeconds ? _fadeTime / colors.fadeSeconds : 1;
    tinted->tint = Lerp(_fadeFrom, TintOf(state), progress);
}

bool Control::TakesPointerAt(Vec2 local) const { return object->LocalRect().Contains(local); }

void Control::OnCreated() {
    if (!tinted) tinted = object->FindBelow<Graphic>();
}

void Control::OnDisabled() {
    _held = false;
    if (tinted) tinted->tint = Color::WHITE;
    if (IsSelected()) Selection::Clear();
}

Control::State Control::StateWithin(const Surroundings& surroundings) const {
    if (!interactable || !surroundings.interactable) return State::Disabled;
    if (_held && _hovered) return State::Pressed;
    if (_showsSelected) return State::Selected;
    return _hovered ? State::Highlighted : State::Normal;
}

Color Control::TintOf(State state) const {
    const Color byState[] = {colors.normal, colors.highlighted, colors.pressed, colors.selected, colors.disabled};
    const Color tint = byState[static_cast<int>(state)];
    return (tint * colors.multiplier).WithAlpha(tint.a);
}
