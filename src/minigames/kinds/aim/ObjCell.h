#pragma once

#include "engine/resources/Resources.h"
#include "minigames/kinds/aim/BulletShot.h"

class Sprite;

// One thing, told from others by the picture of its `SpriteRenderer`: as it is tossed, or in a slot that may be empty.
class ObjCell : public BulletShot {
public:
    void SetCell(const Asset<Sprite>& thing);
    void RemoveSprite();
    void FadeOut();  // within a second, or until the next thing comes
    const Asset<Sprite>& GetItemSprite() const;
    bool HasSprite() const { return GetItemSprite() != nullptr; }
};
