#pragma once

#include "engine/scene/Component.h"

class Node;
class PathTarget;

// Where an operative begins. Its object is named after the actor: "Spawn_Mara".
class SpawnPoint : public Component {
public:
    static constexpr std::string_view NAME_PREFIX = "Spawn_";

    Node* SpawnNode() const;

    Ref<PathTarget> spawn;  // none: the path target of its own object

    static void Describe(Class<SpawnPoint>& table);
};
