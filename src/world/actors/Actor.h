#pragma once

#include <map>
#include <string_view>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Rig;
class Skeleton;

// An animated character, with a rig for each way it can face. West is the east rig, mirrored.
class Actor : public Component {
public:
    enum class SkeletonType { S, E, N, Sit, Boat, Default };

    void Init(std::string_view initAnimationName, std::string_view initGenericName);

    // A type without a rig of its own shows the default one.
    void SetSkeleton(SkeletonType type, bool flip);

    std::map<SkeletonType, Asset<Rig>> skeletons;
    Ref<Skeleton> skeletonAnimation;  // found by `Init`, unless the template names it

    static void Describe(Class<Actor>& table);
};
