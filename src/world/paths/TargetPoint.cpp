/*
 * Registers the designer's mark and lists its references to stations for the class table.
 */
#include "world/paths/TargetPoint.h"

#include "engine/data/Class.h"
#include "world/stations/OperativeTarget.h"

template class Registered<TargetPoint>;

void TargetPoint::Describe(Class<TargetPoint>& table) {
    table.Field<&TargetPoint::target>();
    table.Field<&TargetPoint::followerTargets>();
}
