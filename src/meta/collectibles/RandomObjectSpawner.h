#pragma once

#include <set>
#include <string>

#include "engine/scene/Object.h"

// Small things beside a keepsake, some of which are there at each visit.
class RandomObjectSpawner : public Component {
public:
    struct RandomObject {
        std::string name;  // of things with one name, a visit shows one
        Ref<Object> sceneObject;
        float chance = 1;  // from 0 to 1

        static void Describe(Class<RandomObject>& table);
    };

    // Hides them all, and if `allowed` draws anew. What it shows is added to `seen`.
    void Spawn(bool allowed, std::set<std::string>& seen) const;

    std::vector<RandomObject> randomObjects;

    static void Describe(Class<RandomObjectSpawner>& table);
};
