#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Object.h"
#include "presentation/feedback/FlyingObject.h"

class Sprite;

// Its children are the pictures that fly across the screen.
class FlyingCanvas : public Component {
public:
    enum class FlyingObjectType { Item, Coin, Star };

    // So far every flight is a straight line, whatever its type, fade, pulse and peak.
    struct Flight {
        FlyingObjectType type{};
        Vec3 from, to;
        Asset<Sprite> sprite;  // none: the template's own
        std::function<void()> onArrival;
        FlyingObject::FadeType fade{};
        bool scale = false;
        bool peakInX = false;
        bool scaleImage = true;  // the picture takes the sprite's size
    };

    // Flies a copy of the template on real time. The copy goes when it has arrived.
    void FlyItem(const Object& flyingTemplate, Flight flight);
};
