#include "minigames/kinds/qte/TautRope.h"

#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"

template class Registered<TautRope>;

namespace {

constexpr float WIDTH = .05f, OUTLINE = .025f;  // units
constexpr Color HEMP = Color::Hex(0xf3dfc1), EDGE = Color::Hex(0x7a5a48);

}  // namespace

void TautRope::Describe(Class<TautRope>& table) {
    table.Base<Drawable>();
    table.Field<&TautRope::through>();
}

Rect TautRope::Bounds() const {
    Rect bounds = Rect::Around(object->Position().XY(), {});
    for (const Ref<Object>& point : through) bounds = bounds.Including(point->Position().XY());
    return bounds;
}

void TautRope::Draw(Painter& painter) {
    DrawStrand(painter, WIDTH + 2 * OUTLINE, EDGE);
    DrawStrand(painter, WIDTH, HEMP);
}

void TautRope::DrawStrand(Painter& painter, float width, Color color) const {
    for (size_t point = 1; point < through.size(); ++point)
        painter.DrawLine(object->ToLocal(through[point - 1]->Position()).XY(),
                         object->ToLocal(through[point]->Position()).XY(), width, {.color = color});
}
