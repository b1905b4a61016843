#pragma once

#include "meta/economy/PlayerReward.h"
#include "ui/Popup.h"

// Shows what the player has just been given. It grants nothing itself: fill it, then open it. Texts are keys.
class RewardPopup : public Popup {
public:
    using Popup::Close;
    using Popup::Init;
    using Popup::Open;

    // However it is closed, `onTaken` runs once, and with `animate` the icons fly to their counters.
    void Init(std::vector<PlayerReward> rewards, std::function<void()> onTaken, bool animate);

    // One thing that is new to the player, with its name and what it does.
    void InitUnlockable(Asset<Sprite> icon, int quantity, std::string name, RewardType type, std::string description,
                        std::function<void()> onTaken = {}, bool animate = true);

    void Open(std::string title, std::string description = "");
    void Close() override;

    Ref<Object> rewardsParent;
    Ref<Object> rewardObjectTemplate;  // with an image and a text below it
    Ref<Root::Text> contentHeaderText, unlockableRewardDescription, rewardDescription;

    static void Describe(Class<RewardPopup>& table);

private:
    std::vector<PlayerReward> _rewardsToFly;
};
