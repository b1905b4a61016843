#pragma once

#include "level/Minigame.h"

// Base of the kinds in which a touch may find nothing: their marker then jumps there.
class MinigameWithMisses : public Minigame {
public:
    Ref<Object> falseObject;  // the marker; may be none
    SceneEvent<> onMiss;

    void ShowFalseWithAnimationName(const std::string& trigger) const;  // on the marker's animator

    static void Describe(Class<MinigameWithMisses>& table);

protected:
    void Miss();
};
