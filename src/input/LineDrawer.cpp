#include "input/LineDrawer.h"

#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"
#include "engine/scene/Object.h"

namespace {

constexpr float LINE_WIDTH = .05f;

}  // namespace

Object* LineDrawer::DrawLineInGameView(Object& parent, Vec2 from, Vec2 to, Color color) {
    LineDrawer& line = *Object::Create("LineObj", &parent)->Add<LineDrawer>();
    line._from = from;
    line._to = to;
    line._color = color;
    line.sortingOrder = 1000;
    return line.object;
}

Rect LineDrawer::Bounds() const { return Rect::Around(_from, {LINE_WIDTH, LINE_WIDTH}).Including(_to); }

void LineDrawer::Draw(Painter& painter) {
    painter.DrawLine(object->ToLocal({_from, 0}).XY(), object->ToLocal({_to, 0}).XY(), LINE_WIDTH, {.color = _color});
}
