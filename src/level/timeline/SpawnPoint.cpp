#include "level/timeline/SpawnPoint.h"

#include "engine/data/Class.h"
#include "world/paths/Node.h"

template class Registered<SpawnPoint>;

void SpawnPoint::Describe(Class<SpawnPoint>& table) { table.Field("spawn", &SpawnPoint::spawn); }
