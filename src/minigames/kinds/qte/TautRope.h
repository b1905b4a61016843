#pragma once

#include <vector>

#include "engine/graphics/Drawable.h"

// A taut rope through a row of points.
class TautRope : public Drawable {
public:
    Rect Bounds() const override;
    void Draw(Painter& painter) override;

    std::vector<Ref<Object>> through;

    static void Describe(Class<TautRope>& table);

private:
    void DrawStrand(Painter& painter, float width, Color color) const;
};
