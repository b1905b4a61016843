#include "engine/widgets/pointer/Selection.h"

#include "engine/widgets/controls/Control.h"

namespace {

Ref<Control> selected;

}  // namespace

Control* Selection::Current() { return selected; }

void Selection::Set(Control* control) {
    if (control == selected) return;
    if (Control* former = std::exchange(selected, control)) former->Guard([&] { former->OnDeselect(); });
    // The deselect handler may have chosen another.
    if (control && control == selected) control->Guard([&] { control->OnSelect(); });
}

void Selection::DispatchKeys() {
    if (Control* control = selected; control && control->IsActiveAndEnabled())
        control->Guard([&] { control->OnKeys(); });
}
