#pragma once

#include "engine/graphics/Drawable.h"

// A line in the world, for developers.
class LineDrawer : public Drawable {
public:
    // On a new object below `parent`, which the caller destroys.
    static Object* DrawLineInGameView(Object& parent, Vec2 from, Vec2 to, Color color);

    Rect Bounds() const override;
    void Draw(Painter& painter) override;

private:
    Vec2 _from, _to;
    Color _color;
};
