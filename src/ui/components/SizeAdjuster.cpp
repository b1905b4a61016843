/*
 * Copies the rectangle's size to the collider every frame; while either reference is unset, the
 * collider keeps the size it has.
 */
#include "ui/components/SizeAdjuster.h"

#include "engine/data/Class.h"
#include "engine/queries/Collider.h"

template class Registered<SizeAdjuster>;

void SizeAdjuster::Describe(Class<SizeAdjuster>& table) {
    table.Field<&SizeAdjuster::sourceTransform>();
    table.Field<&SizeAdjuster::targetCollider>();
}

void SizeAdjuster::Adjust() {
    if (sourceTransform && targetCollider) targetCollider->size = sourceTransform->Size();
}
