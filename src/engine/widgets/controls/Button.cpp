#include "engine/widgets/controls/Button.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"

template class Registered<Button>;

namespace {

constexpr float SINK_SECONDS = .04f;
constexpr float GROW_SECONDS = .1f;

}  // namespace

void Button::Describe(Class<Button>& table) {
    table.Base<Control>();
    table.Field<&Button::onClick>();
    table.Field<&Button::face>();
    table.Field<&Button::sink>();
    table.Field<&Button::hoverScale>();
    table.Operation("Press", &Button::Press);
}

void Button::OnClick(const PointerEvent&) {
    if (IsActiveAndEnabled() && AnswersPress()) Press();
}

void Button::Refresh(const Surroundings& surroundings) {
    Control::Refresh(surroundings);
    const State state = ShownState();
    const bool raised = state != State::Normal && state != State::Disabled;
    PoseFace(MoveTowards(_sunk, state == State::Pressed, Time::RealDelta() / SINK_SECONDS),
             MoveTowards(_grown, raised, Time::RealDelta() / GROW_SECONDS));
}

void Button::OnDisabled() {
    Control::OnDisabled();
    PoseFace(0, 0);
}

// A face at rest is left alone, so that code and animators may place it.
void Button::PoseFace(float sunk, float grown) {
    if (!face || (sunk == _sunk && grown == _grown)) return;
    if (_sunk == 0 && _grown == 0) {
        _restPosition = face->AnchoredPosition();
        _restScale = face->Scale();
    }
    _sunk = sunk;
    _grown = grown;
    face->SetAnchoredPosition(_restPosition - Vec2{0, sink * sunk});
    face->SetScale(_restScale * Lerp(1.f, hoverScale, grown * (2 - grown)));
}
