/*
 * Keeps a slot's whole state in its sprite renderer, where a null sprite stands for an empty slot.
 */
#include "minigames/kinds/aim/ObjCell.h"

#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/tweens/Tweens.h"

template class Registered<ObjCell>;

void ObjCell::SetCell(const Asset<Sprite>& thing) {
    // A fade still running would go on pulling the new picture's alpha down to 0.
    Tweens::Stop(object, TweenKind::Fade);
    auto& renderer = Needed(object->Get<SpriteRenderer>());
    renderer.sprite = thing;
    renderer.color.a = 1;
}

void ObjCell::RemoveSprite() { SetCell(nullptr); }

void ObjCell::FadeOut() { Tweens::Fade(object, 0, {.ease = Ease::Linear, .realTime = true}); }

const Asset<Sprite>& ObjCell::GetItemSprite() const { return Needed(object->Get<SpriteRenderer>()).sprite; }
