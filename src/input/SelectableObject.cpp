#include "input/SelectableObject.h"

#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Control.h"
#include "engine/widgets/pointer/Selection.h"

template class Registered<SelectableObject>;

namespace {

bool IsFocusShown() { return MainManager::Config && MainManager::Config->useController; }

}  // namespace

void SelectableObject::Describe(Class<SelectableObject>& table) {
    table.Field("dontRequireSelect", &SelectableObject::dontRequireSelect);
    table.Field("autoSelect", &SelectableObject::autoSelect);
    table.Field("onHover", &SelectableObject::onHover);
}

void SelectableObject::OnHover(int) {
    onHover.Raise();
    if (IsFocusShown() && Selectable()) Selectable()->Select();
}

void SelectableObject::OnDeselect(int) {
    if (IsFocusShown() && Selectable() && Selectable()->IsSelected()) Selection::Clear();
}

Control* SelectableObject::Selectable() const { return object->Get<Control>(); }
