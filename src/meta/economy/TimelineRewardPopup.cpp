#include "meta/economy/TimelineRewardPopup.h"

#include "engine/data/Class.h"
#include "ui/widgets/Image.h"
#include "ui/widgets/Text.h"

template class Registered<TimelineRewardPopup>;

void TimelineRewardPopup::Describe(Class<TimelineRewardPopup>& table) {
    table.Base<Popup>();
    table.Field<&TimelineRewardPopup::rewardsParent>();
    table.Field<&TimelineRewardPopup::rewardTemplate>();
}

void TimelineRewardPopup::Open(std::string title, const std::vector<Reward>& rewards, std::function<void()> onTaken) {
    header->SetKey(std::move(title));
    rewardsParent->DestroyChildren();
    for (const Reward& reward : rewards) {
        Object* const line = rewardTemplate->Copy(rewardsParent);
        line->SetActive(true);
        Needed(line->FindBelow<Image>()).sprite = reward.picture;
        Needed(line->FindBelow<Root::Text>()).SetKey(reward.name);
    }
    Open();
    AddOnNextCloseAction(std::move(onTaken));
}
