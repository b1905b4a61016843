#include "engine/widgets/Mask.h"

#include "engine/data/Class.h"

template class Registered<Mask>;

void Mask::Describe(Class<Mask>& table) { table.Field<&Mask::padding>(); }

void Mask::Enclose(Surroundings& surroundings) const {
    const Rect opening = object->WorldMatrix().Bounds(padding.Inside(object->LocalRect()));
    surroundings.clip = opening.Intersection(surroundings.clip.value_or(opening));
}
