/*
 * Collects pictures in slots, where the length of `_contents` is both the fill level and the index
 * of the next free slot. Begin has to come first: it sets the gun and the callbacks, and without a
 * gun whatever enters the collider is ignored. A thing that enters is offered to the gun, and if
 * the gun takes it back, its picture goes into a slot and the outcome is reported.
 */
#include "minigames/kinds/aim/ObjectHolder.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/queries/Collider.h"
#include "engine/sound/SoundSource.h"
#include "engine/tweens/Tweens.h"
#include "level/Minigame.h"
#include "minigames/kinds/aim/GunScript.h"
#include "minigames/kinds/aim/ObjCell.h"

template class Registered<ObjectHolder>;

void ObjectHolder::Describe(Class<ObjectHolder>& table) {
    table.Field<&ObjectHolder::holdersChildren>();
    table.Field<&ObjectHolder::objCells>();
}

void ObjectHolder::OnCreated() { Needed(object->Get<Collider>()).entered.Subscribe(this, &ObjectHolder::Catch); }

void ObjectHolder::Begin(GunScript& gun, std::function<void(ObjectHolder&)> onFull, std::function<void()> onFail) {
    _gun = &gun;
    _onFull = std::move(onFull);
    _onFail = std::move(onFail);
    _contents.clear();
    for (const Ref<ObjCell>& slot : holdersChildren) slot->RemoveSprite();
    // Starting pictures take up slots without any report, even if they fill the holder.
    for (const Asset<Sprite>& picture : objCells) AddItemToCells(picture);
}

void ObjectHolder::SetCatches(bool catches) { Needed(object->Get<Collider>()).SetEnabled(catches); }

void ObjectHolder::ToggleHolderChildren(bool show) const {
    for (const Ref<ObjCell>& slot : holdersChildren) slot->object->SetActive(show);
}

void ObjectHolder::Catch(Collider* thing) {
    auto* const shot = thing->object->Get<ObjCell>();
    if (shot && _gun && _gun->TakeBack(*shot)) PlaceObject(*shot);
}

void ObjectHolder::PlaceObject(const ObjCell& shot) {
    AddItemToCells(shot.GetItemSprite());
    Tweens::PunchScale(object, {.12f, -.12f}, {.seconds = .3f});
    if (const auto* landing = object->Get<SoundSource>()) minigame->PlayMinigameSound(*landing);
    // Full is tested before failed, so a last shot that fills the holder is no failure. With 3
    // slots and 1 starting picture, the second catch makes 3 and calls `_onFull`, which has to be
    // set; `_onFail` may be empty.
    if (_contents.size() >= holdersChildren.size()) {
        _onFull(*this);
    } else if (shot.WasLastShot() && _onFail) {
        _onFail();
    }
}

void ObjectHolder::AddItemToCells(const Asset<Sprite>& picture) {
    // The call needs a free slot; without one `at` throws.
    holdersChildren.at(_contents.size())->SetCell(picture);
    _contents.push_back(picture);
}

void ObjectHolder::ClearCells() {
    for (size_t cell = 0; cell < _contents.size(); ++cell) holdersChildren[cell]->FadeOut();
    // The holder counts as empty while its pictures still fade; the next one goes to slot 0, where
    // SetCell ends the fade.
    _contents.clear();
}
