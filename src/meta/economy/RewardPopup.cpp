#include "meta/economy/RewardPopup.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "meta/economy/RewardManager.h"
#include "ui/widgets/Image.h"
#include "ui/widgets/Text.h"

template class Registered<RewardPopup>;

namespace {

void SayOrHide(Root::Text& text, std::string key) {
    text.object->SetActive(!key.empty());
    text.SetKey(std::move(key));
}

}  // namespace

void RewardPopup::Describe(Class<RewardPopup>& table) {
    table.Base<Popup>();
    table.Field<&RewardPopup::rewardsParent>();
    table.Field<&RewardPopup::rewardObjectTemplate>();
    table.Field<&RewardPopup::contentHeaderText>();
    table.Field<&RewardPopup::unlockableRewardDescription>();
    table.Field<&RewardPopup::rewardDescription>();
}

void RewardPopup::Init(std::vector<PlayerReward> rewards, std::function<void()> onTaken, bool animate) {
    CloseIfListed();  // what it still shows counts as taken
    Init();
    rewardsParent->DestroyChildren();
    for (const PlayerReward& reward : rewards) {
        Object* const line = rewardObjectTemplate->Copy(rewardsParent);
        Image& picture = Needed(line->FindBelow<Image>());
        picture.sprite = reward.rewardIcon;
        picture.SetEnabled(reward.rewardIcon != nullptr);
        Needed(line->FindBelow<Root::Text>()).SetText(reward.rewardQuantity);
    }
    SayOrHide(*contentHeaderText, "");
    SayOrHide(*unlockableRewardDescription, "");
    if (animate) _rewardsToFly = std::move(rewards);
    AddOnNextCloseAction(std::move(onTaken));
}

void RewardPopup::InitUnlockable(Asset<Sprite> icon, int quantity, std::string name, RewardType type,
                                 std::string description, std::function<void()> onTaken, bool animate) {
    Init({{std::move(icon), ToText(quantity), type}}, std::move(onTaken), animate);
    Needed(rewardsParent->FindBelow<Root::Text>()).SetText(quantity > 0 ? Concat('+', quantity) : "");
    SayOrHide(*contentHeaderText, std::move(name));
    SayOrHide(*unlockableRewardDescription, std::move(description));
}

void RewardPopup::Open(std::string title, std::string description) {
    header->SetKey(std::move(title));
    SayOrHide(*rewardDescription, std::move(description));
    Open();
}

void RewardPopup::Close() {
    M::RewardManager()->AnimateRewards(std::exchange(_rewardsToFly, {}), rewardsParent->Position());
    Popup::Close();
}
