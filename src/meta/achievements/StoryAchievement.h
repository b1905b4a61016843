#pragma once

#include "meta/achievements/Achievement.h"

// An achievement that level scripts score, and of which a poster tells.
class StoryAchievement : public Achievement {
public:
    std::string MessageTitle() const override;

    Asset<Sprite> lockedIcon;  // hangs in the poster's place until then; none: the wall's own sheet

    static void Describe(Class<StoryAchievement>& table);

protected:
    std::string GetAchievementType() const override { return "StoryAchievement" + title; }
    void SendUnlockEvent() override;
    void ShowMessagePopup() override;
};
