#pragma once

#include "engine/scene/Component.h"

class OperativeTarget;

// A designer's mark in a scene: which stations belong together. Play does not read it.
class TargetPoint : public Component {
public:
    Ref<OperativeTarget> target;
    std::vector<Ref<OperativeTarget>> followerTargets;

    static void Describe(Class<TargetPoint>& table);
};
