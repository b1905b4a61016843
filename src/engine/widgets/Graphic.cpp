#include "engine/widgets/Graphic.h"

#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"

void Graphic::Describe(Class<Graphic>& table) {
    table.Field<&Graphic::color>();
    table.Field("alpha", [](Graphic& graphic) -> float& { return graphic.color.a; });
    table.Field<&Graphic::takesPointers>();
}

void Graphic::Render(Painter& painter, const Surroundings& surroundings) {
    const Color shade = color * tint * Color::WHITE.WithAlpha(surroundings.alpha);
    if (shade.a <= 0 || (surroundings.clip && surroundings.clip->IsEmpty())) return;
    if (surroundings.clip) {
        painter.SetTransform({});
        painter.PushClip(*surroundings.clip);
    }
    painter.SetTransform(object->WorldMatrix());
    Guard([&] { Draw(painter, shade); });
    if (surroundings.clip) painter.PopClip();
}

bool Graphic::TakesPointerAt(Vec2 local) const { return takesPointers && object->LocalRect().Contains(local); }
