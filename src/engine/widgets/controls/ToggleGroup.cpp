/*
 * Searches and switches the member list, which the toggles keep up themselves through
 * Toggle::SetGroup.
 */
#include "engine/widgets/controls/ToggleGroup.h"

#include "engine/data/Class.h"
#include "engine/widgets/controls/Toggle.h"

template class Registered<ToggleGroup>;

void ToggleGroup::Describe(Class<ToggleGroup>& table) {
    table.Field<&ToggleGroup::allowNone>();
    table.Operation("SwitchAllOff", &ToggleGroup::SwitchAllOff);
}

Toggle* ToggleGroup::Chosen() const {
    for (Toggle* member : _members)
        if (member && member->IsOn()) return member;
    return nullptr;
}

void ToggleGroup::SwitchOffAllBut(const Toggle* kept) {
    std::erase(_members, nullptr);
    // Walks a copy, because SetOn raises `onChanged`, and a listener may move toggles between
    // groups meanwhile.
    for (Toggle* member : std::vector(_members))
        if (member && member != kept) member->SetOn(false);
}
