#include "input/SelectableObject.h"

#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/controls/Control.h"
#include "engine/widgets/pointer/Selection.h"
#include "input/InputManager.h"

template class Registered<SelectableObject>;

void SelectableObject::Describe(Class<SelectableObject>& table) {
    table.Field("dontRequireSelect", &SelectableObject::dontRequireSelect);
    table.Field("autoSelect", &SelectableObject::autoSelect);
    table.Field("onHover", &SelectableObject::onHover);
}

void SelectableObject::OnHover(int) {
    onHover.Raise();
    if (InputManager::UsesController() && Selectable()) Selectable()->Select();
}

void SelectableObject::OnDeselect(int) {
    if (InputManager::UsesController() && Selectable() && Selectable()->IsSelected()) Selection::Clear();
}

Rect SelectableObject::GetBounds() const {
    const Collider* const collider = object->Get<Collider>();
    return collider ? collider->Bounds() : object->WorldBounds();
}

Control* SelectableObject::Selectable() const { return object->Get<Control>(); }
