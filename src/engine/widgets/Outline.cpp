#include "engine/widgets/Outline.h"

#include "engine/data/Class.h"

template class Registered<Outline>;

void Outline::Describe(Class<Outline>& table) {
    table.Field<&Outline::color>();
    table.Field<&Outline::width>();
    table.Field<&Outline::shadow>();
    table.Field<&Outline::shadowColor>();
}
