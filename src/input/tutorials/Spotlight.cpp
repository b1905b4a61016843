/*
 * Draws a sprite over its own rectangle and plain shade around it, out to a fixed distance;
 * without a sprite or with an empty rectangle it draws nothing.
 */
#include "input/tutorials/Spotlight.h"

#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"

template class Registered<Spotlight>;

namespace {

constexpr float BEYOND_THE_SCREEN = 8000;

}  // namespace

void Spotlight::Describe(Class<Spotlight>& table) {
    table.Base<Graphic>();
    table.Field<&Spotlight::hole>();
}

void Spotlight::Draw(Painter& painter, Color shade) {
    const Rect light = object->LocalRect();
    if (light.IsEmpty() || !hole) return;
    const float far = BEYOND_THE_SCREEN;
    const Paint paint{.color = shade};
    painter.Draw(*hole, light, paint);
    // Two bands take the full width, and the two at the sides just the height of the light. So
    // none overlap, which would show as darker patches under a translucent shade.
    painter.DrawRectangle({{-far, light.max.y}, {far, far}}, paint);
    painter.DrawRectangle({{-far, -far}, {far, light.min.y}}, paint);
    painter.DrawRectangle({{-far, light.min.y}, {light.min.x, light.max.y}}, paint);
    painter.DrawRectangle({{light.max.x, light.min.y}, {far, light.max.y}}, paint);
}
