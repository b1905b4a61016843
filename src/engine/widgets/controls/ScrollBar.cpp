#include "engine/widgets/controls/ScrollBar.h"

#include "engine/data/Class.h"

template class Registered<ScrollBar>;

namespace {

constexpr float LEAST_SHARE = .12f;  // a shorter knob is hard to take hold of

}  // namespace

void ScrollBar::Describe(Class<ScrollBar>& table) {
    table.Base<Control>();
    table.Field("value", &ScrollBar::_value);
    table.Field<&ScrollBar::direction>();
    table.Field<&ScrollBar::knob>();
    table.Field<&ScrollBar::knobShare>();
    table.Field<&ScrollBar::onChanged>();
    table.Operation("SetValue", &ScrollBar::SetValue);
}

void ScrollBar::SetValue(float value) {
    const float before = _value;
    SetValueSilently(value);
    if (_value != before) onChanged.Raise(_value);
}

void ScrollBar::SetValueSilently(float value) {
    _value = Clamp01(value);
    PlaceKnob();
}

void ScrollBar::OnDragBegin(const PointerEvent& event) {
    if (!knob) return;
    const float share = ShownShare();
    _grip = FractionAt(event.LocalPressIn(*knob->Parent())) - _value * (1 - share);
    if (_grip < 0 || _grip > share) _grip = share / 2;
}

void ScrollBar::OnDrag(const PointerEvent& event) {
    const float travel = 1 - ShownShare();
    if (knob && travel > 0 && IsInteractable()) SetValue((FractionAt(event.LocalIn(*knob->Parent())) - _grip) / travel);
}

void ScrollBar::Refresh(const Surroundings& surroundings) {
    Control::Refresh(surroundings);
    PlaceKnob();
}

void ScrollBar::OnCreated() {
    if (!tinted && knob) tinted = knob->FindBelow<Graphic>();
    SetValueSilently(_value);
}

float ScrollBar::ShownShare() const { return std::clamp(knobShare, LEAST_SHARE, 1.f); }

float ScrollBar::FractionAt(Vec2 pointInTrack) const {
    const int axis = AxisOf(direction);
    const Rect track = knob->Parent()->LocalRect();
    return Along(direction, InverseLerp(track.min[axis], track.max[axis], pointInTrack[axis]));
}

void ScrollBar::PlaceKnob() {
    const float start = _value * (1 - ShownShare());
    if (knob) knob->SetAnchors(AnchorsAlong(direction, knob->Anchors(), start, start + ShownShare()));
}
