#include "level/timeline/SpawnPoint.h"

#include "engine/data/Class.h"
#include "world/paths/Node.h"
#include "world/paths/PathTarget.h"

template class Registered<SpawnPoint>;

void SpawnPoint::Describe(Class<SpawnPoint>& table) { table.Field<&SpawnPoint::spawn>(); }

Node* SpawnPoint::SpawnNode() const {
    const PathTarget* const target = spawn ? spawn.Get() : object->Get<PathTarget>();
    return target ? target->node.Get() : nullptr;
}
