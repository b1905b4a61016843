#include "world/actors/Actor.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/skeletons/Skeleton.h"

template class Registered<Actor>;

void Actor::Describe(Class<Actor>& table) {
    table.Field("skeletons", &Actor::skeletons);
    table.Field("skeletonAnimation", &Actor::skeletonAnimation);
}

void Actor::Init(std::string_view initAnimationName, std::string_view) {
    if (!skeletonAnimation) skeletonAnimation = object->FindBelow<Skeleton>();
    SetSkeleton(SkeletonType::Default, false);
    if (!skeletonAnimation || !skeletonAnimation->GetRig())
        return DebugManager::PromptError(Concat("Actor ", Quoted(object->name), " has no skeleton data"));
    skeletonAnimation->Clear();
    skeletonAnimation->Play(initAnimationName);
}

void Actor::SetSkeleton(SkeletonType type, bool flip) {
    auto found = skeletons.find(type);
    if (found == skeletons.end()) found = skeletons.find(SkeletonType::Default);
    if (!skeletonAnimation || found == skeletons.end()) return;

    Object& figure = *skeletonAnimation->object;
    const Vec2 scale = figure.Scale();
    if (found->second == skeletonAnimation->GetRig() && flip == (scale.x < 0)) return;
    figure.SetScale({std::copysign(scale.x, flip ? -1.f : 1.f), scale.y});
    skeletonAnimation->SetRig(found->second);
    skeletonAnimation->Update(0);
}
