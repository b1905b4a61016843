#pragma once

#include "engine/resources/Resources.h"
#include "ui/Popup.h"

class Sprite;

// Hands over a reward that a level script gives.
class TimelineRewardPopup : public Popup {
public:
    struct Reward {
        Asset<Sprite> picture;
        std::string name;  // a translation key
    };

    using Popup::Open;

    // However it is closed, the reward counts as taken.
    void Open(std::string title, const std::vector<Reward>& rewards, std::function<void()> onTaken);

    Ref<Object> rewardsParent;
    Ref<Object> rewardTemplate;  // with an image and a text below it

    static void Describe(Class<TimelineRewardPopup>& table);
};
