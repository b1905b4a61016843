#pragma once

#include "engine/scene/Component.h"

// Stands for a stage in a row: an empty place until the stage is unlocked.
class AchievementStar : public Component {
public:
    void Unlock(bool instant);
    bool IsAnimating() const { return _isAnimating; }

    void OnUnlockAnimationEnd();

    static void Describe(Class<AchievementStar>& table);

private:
    bool _isAnimating = false;
};
