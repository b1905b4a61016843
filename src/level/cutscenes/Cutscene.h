#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Skeleton;

// Something that is shown once, and tells when it is over. This one is over at once.
class Cutscene : public Component {
public:
    void Play(std::function<void()> onEnd);
    virtual void Play() { Finish(); }
    virtual void Finish();

private:
    std::function<void()> _onEnd;
};

// Shows a skeleton for one round of its animation.
class SkeletonCutscene : public Cutscene {
public:
    using Cutscene::Play;
    void Play() override;
    void Finish() override;

    Ref<Skeleton> skeletonAnimation;

    static void Describe(Class<SkeletonCutscene>& table);
};
