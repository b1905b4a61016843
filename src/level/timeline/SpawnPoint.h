#pragma once

#include "engine/scene/Component.h"

class Node;

// Where an operative begins. Its object is named after the actor: "Spawn_Mara".
class SpawnPoint : public Component {
public:
    static constexpr std::string_view NAME_PREFIX = "Spawn_";

    Ref<Node> spawn;

    static void Describe(Class<SpawnPoint>& table);
};
