#pragma once

#include <string>

#include "engine/scene/Component.h"

class CustomerTarget;
class VisualUpgrades;

namespace Root {

// The root of a location scene; its object's name begins with the location's number and "_". A location that is
// opened by itself (`--scene 1_cafe --debug`) starts the game in one of its levels.
class Root : public Component {
public:
    enum class Difficulty { Easy, Medium, Hard, Replayable };

    // Where guests come, go, and storm out. For one that is not set, the object tagged "Spawn", "Despawn" or
    // "ForceDespawn" stands in.
    Ref<CustomerTarget> customerGlobalSpawnPoint, customerGlobalDespawnPoint, customerGlobalForceDespawnPoint;

    std::vector<Ref<Object>> objectsWithUpgrades;  // only these can be named by an upgrade
    std::vector<Ref<VisualUpgrades>> objectsWithVisualUpgrades;

    int debugPlayLevelNumber = 0;
    std::string debugPlayLevelLetter;
    Difficulty debugPlayLevelDifficulty = Difficulty::Easy;

    static void Describe(Class<Root>& table);

protected:
    void OnCreated() override;
    void OnEnabled() override;
};

}  // namespace Root
