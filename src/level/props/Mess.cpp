/*
 * Swaps a place's dirt picture for the one on this object and puts the usual one back when the
 * place is first cleaned in play. `OnCreated` finds the place by name, marks it dirty from the
 * start and keeps its old renderer in `_usualDirt`. `OnDirtChanged` later returns that renderer
 * and removes this object, unless the mess comes back.
 */
#include "level/props/Mess.h"

#include <utility>

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/base/Log.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "level/LevelManager.h"
#include "world/places/OrderTarget.h"

template class Registered<Mess>;

void Mess::Describe(Class<Mess>& table) {
    table.Field<&Mess::placeName>();
    table.Field<&Mess::comesBack>();
}

void Mess::OnCreated() {
    Object* const found = Scenes::FindObject(placeName);
    _place = found ? found->Get<OrderTarget>() : nullptr;
    if (!_place) return Log::Error(Concat("There is no place \"", placeName, "\" to make a mess of"));

    _place->dirtyOnInit = true;
    _usualDirt = std::exchange(_place->dirtySpriteRenderer, object->Get<SpriteRenderer>());
    // The place no longer refers to this renderer, so it would otherwise stay visible beside the
    // new one.
    if (_usualDirt) _usualDirt->SetEnabled(false);
    M::EM()->OrderTargetSetDirty.Subscribe(this, &Mess::OnDirtChanged);
}

// Setting a level up reports every place as clean, so only what happens in play counts.
void Mess::OnDirtChanged(OrderTarget* place, bool isDirty) {
    if (comesBack || place != _place.Get() || isDirty || !M::LM()->gameplayStarted) return;
    // Given back before the object goes, since the place would otherwise refer to a renderer that
    // goes with it.
    place->dirtySpriteRenderer = _usualDirt;
    object->Destroy();
}
