#include "meta/collectibles/RandomObjectSpawner.h"

#include "engine/base/Random.h"
#include "engine/data/Class.h"

template class Registered<RandomObjectSpawner>;

void RandomObjectSpawner::Describe(Class<RandomObjectSpawner>& table) {
    table.Field<&RandomObjectSpawner::randomObjects>();
}

void RandomObjectSpawner::RandomObject::Describe(Class<RandomObject>& table) {
    table.Field<&RandomObject::name>();
    table.Field<&RandomObject::sceneObject>();
    table.Field<&RandomObject::chance>();
}

void RandomObjectSpawner::Spawn(bool allowed, std::set<std::string>& seen) const {
    for (const RandomObject& candidate : randomObjects) {
        if (!candidate.sceneObject) continue;
        const bool isDrawn =
            allowed && !seen.contains(candidate.name) && (candidate.chance >= 1 || Random::Value() < candidate.chance);
        candidate.sceneObject->SetActive(isDrawn);
        if (isDrawn) seen.insert(candidate.name);
    }
}
