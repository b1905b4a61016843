#pragma once

#include "engine/scene/Component.h"
#include "world/paths/Dir.h"

class Actor;
class SpriteRenderer;

// A seat. Whoever sits on it has their origin at its position.
class Chair : public Component {
public:
    void Sit(Actor& actor) const;  // puts the actor there, just in front of it; the caller chooses the skeleton

    Dir direction = Dir::S;
    bool ownDepth = false;             // whoever sits here is drawn at the chair's depth, and not at that of its table
    Ref<SpriteRenderer> dishRenderer;  // shown while its guest consumes

    static void Describe(Class<Chair>& table);
};
