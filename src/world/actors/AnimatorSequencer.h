#pragma once

#include "engine/scene/Component.h"

class Animator;

// Sets off a row of animators, one after another.
class AnimatorSequencer : public Component {
public:
    struct AnimatorTrigger {
        Ref<Animator> animator;
        std::string trigger;

        static void Describe(Class<AnimatorTrigger>& table);
    };

    float delay = .25f;  // seconds before each
    std::vector<AnimatorTrigger> animatorTriggers;

    static void Describe(Class<AnimatorSequencer>& table);

protected:
    void OnFirstFrame() override { StartRoutine(Triggering()); }

private:
    Routine Triggering();
};
