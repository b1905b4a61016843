#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/widgets/Graphic.h"

// Darkens the whole screen but for its own rectangle, over which the light falls off softly.
class Spotlight : public Graphic {
public:
    bool TakesPointerAt(Vec2) const override { return false; }

    Asset<Sprite> hole;  // white where it is dark

    static void Describe(Class<Spotlight>& table);

protected:
    void Draw(Painter& painter, Color shade) override;
};
