/*
 * Keeps an on/off state and carries it to the mark, the group and the listeners. SetOn builds on
 * SetOnSilently, which switches off the rest of the group first, so listeners hear of those going
 * off before the one going on.
 */
#include "engine/widgets/controls/Toggle.h"

#include "engine/data/Class.h"

template class Registered<Toggle>;

void Toggle::Describe(Class<Toggle>& table) {
    table.Base<Control>();
    table.Field("on", &Toggle::_on);
    table.Field<&Toggle::mark>();
    table.Field(
        "group", [](Toggle& toggle) { return toggle._group; }, &Toggle::SetGroup);
    table.Field<&Toggle::onChanged>();
    table.Operation("SetOn", &Toggle::SetOn);
}

void Toggle::SetOn(bool on) {
    if (on == _on) return;
    SetOnSilently(on);
    onChanged.Raise(on);
}

void Toggle::SetOnSilently(bool on) {
    _on = on;
    ShowMark();
    if (on && _group) _group->SwitchOffAllBut(this);
}

void Toggle::SetGroup(ToggleGroup* group) {
    if (_group) std::erase(_group->_members, this);
    _group = group;
    if (group) group->_members.push_back(this);
}

void Toggle::OnClick(const PointerEvent&) {
    // In a group without `allowNone`, a click cannot switch off the toggle that is on;
    // SetOn(false) still can.
    const bool mustStayOn = _on && _group && !_group->allowNone;
    if (AnswersPress() && !mustStayOn) SetOn(!_on);
}

void Toggle::Refresh(const Surroundings& surroundings) {
    Control::Refresh(surroundings);
    ShowMark();
}

void Toggle::OnCreated() {
    Control::OnCreated();
    ShowMark();
}

void Toggle::ShowMark() {
    if (mark) mark->SetActive(_on);
}
