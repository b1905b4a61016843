#include "minigames/kinds/qte/Rope.h"

#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"

template class Registered<Rope>;

namespace {

constexpr float WIDTH = .05f, OUTLINE = .025f;  // units
constexpr Color HEMP = Color::Hex(0xf3dfc1), EDGE = Color::Hex(0x7a5a48);

}  // namespace

void Rope::Describe(Class<Rope>& table) {
    table.Base<Drawable>();
    table.Field("through", &Rope::through);
}

Rect Rope::Bounds() const {
    Rect bounds = Rect::Around(object->Position().XY(), {});
    for (const Object* point : through) bounds = bounds.Including(point->Position().XY());
    return bounds;
}

void Rope::Draw(Painter& painter) {
    DrawStrand(painter, WIDTH + 2 * OUTLINE, EDGE);
    DrawStrand(painter, WIDTH, HEMP);
}

void Rope::DrawStrand(Painter& painter, float width, Color color) const {
    for (size_t point = 1; point < through.size(); ++point)
        painter.DrawLine(object->ToLocal(through[point - 1]->Position()).XY(), object->ToLocal(through[point]->Position()).XY(),
                         width, {.color = color});
}
