#include "engine/widgets/Outline.h"

#include "engine/data/Class.h"

template class Registered<Outline>;

void Outline::Describe(Class<Outline>& table) {
    table.Field("color", &Outline::color);
    table.Field("width", &Outline::width);
    table.Field("shadow", &Outline::shadow);
    table.Field("shadowColor", &Outline::shadowColor);
}
