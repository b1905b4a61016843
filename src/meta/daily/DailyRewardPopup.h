#pragma once

#include "ui/Popup.h"

class RewardObject;
class Sprite;
struct PlayerReward;

// The reward for coming back: a tile for each day of the cycle, of which only today's can be pressed. It is granted and
// ticked off in one save.
class DailyRewardPopup : public Popup {
public:
    using Popup::Open;
    void Open(int today, int daysInCycle);  // today counts from 0
    bool Escape() override;                 // takes today's reward

    Ref<Object> content;
    Ref<RewardObject> rewardObjectTemplate, rewardObjectBigTemplate;  // the big one is the last day's
    Asset<Sprite> checkSprite;

    static void Describe(Class<DailyRewardPopup>& table);

private:
    void AddTile(int day, int today, int daysInCycle);
    void OnRewardButtonClick(int day);
    Routine HandOver(int day, std::vector<PlayerReward> rewards, std::string description);

    std::vector<Ref<RewardObject>> _rewardObjects;  // by day
};
