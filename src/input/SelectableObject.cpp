#include "input/SelectableObject.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/pointer/Selection.h"
#include "input/InputManager.h"
#include "presentation/camera/CameraManager.h"

template class Registered<SelectableObject>;

void SelectableObject::Describe(Class<SelectableObject>& table) {
    table.Field<&SelectableObject::frameTarget>();
    table.Field<&SelectableObject::dontRequireSelect>();
    table.Field<&SelectableObject::autoSelect>();
    table.Field<&SelectableObject::dontRequireVisibility>();
    table.Field<&SelectableObject::onHover>();
}

void SelectableObject::OnHover(int) {
    onHover.Raise();
    if (InputManager::UsesController() && Selectable()) Selectable()->Select();
}

void SelectableObject::OnDeselect(int) {
    if (InputManager::UsesController() && Selectable() && Selectable()->IsSelected()) Selection::Clear();
}

void SelectableObject::Select(int) { StartRoutine(DelayedSelect()); }

Routine SelectableObject::DelayedSelect() {
    co_await NextFrame();
    if (!Selectable()) co_return;
    DebugManager::Log(object->name + " selected from script");
    Selectable()->Select();
}

Rect SelectableObject::GetBounds() const {
    const Object& target = frameTarget ? *frameTarget : *object;
    const Collider* const collider = target.Get<Collider>();
    return collider ? collider->Bounds() : target.WorldBounds();
}

Object* SelectableObject::GetInteractionGameObject(ActionButtonType button) const {
    return button == ActionButtonType::ButtonDown ? nullptr : object;
}

// A sprite has to be in some camera's view, and a widget on a canvas that is shown.
bool SelectableObject::IsVisible() const {
    const SpriteRenderer* const sprite = object->Get<SpriteRenderer>();
    const Canvas* const canvas = Canvas::Of(*object);
    return (!sprite || !sprite->sprite || sprite->IsVisible()) && (!canvas || canvas->IsShown());
}

bool SelectableObject::IsFullyVisible() const {
    return object->IsActiveInHierarchy() && M::CM()->IsFullyVisible(*object);
}
