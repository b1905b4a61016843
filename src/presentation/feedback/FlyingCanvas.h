#pragma once

#include "engine/scene/Object.h"
#include "presentation/feedback/FlyingObject.h"

// Its children are the pictures that fly across the screen.
class FlyingCanvas : public Component {
public:
    enum class FlyingObjectType { Item, Coin, Star };

    struct Flight {
        FlyingObjectType type{};
        Vec3 from, to;                         // in the world, where `Position()` puts widgets too
        Asset<Sprite> sprite = {};             // none: the template's own; for a coin the skin's turning frames
        std::function<void()> onArrival = {};  // never called when the content changes first
        FlyingObject::FadeType fade{};
        bool scale = false;
        bool peakInX = false;
        bool scaleImage = true;  // the picture takes the sprite's size
    };

    Ref<FlyingObject> FlyItem(Flight flight);  // with the canvas's own template for the type
    Ref<FlyingObject> FlyItem(const Object& flyingTemplate, Flight flight);

    Vec2 GetLocalPointFromWorld(Vec3 point) const { return object->ToLocal(point).XY(); }

    Ref<Object> prefab, starPrefab;

    static void Describe(Class<FlyingCanvas>& table);
};
