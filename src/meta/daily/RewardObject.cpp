#include "meta/daily/RewardObject.h"

#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Button.h"
#include "meta/economy/PlayerReward.h"
#include "ui/widgets/Text.h"

template class Registered<RewardObject>;

void RewardObject::Describe(Class<RewardObject>& table) {
    table.Field<&RewardObject::button>();
    table.Field<&RewardObject::text>();
    table.Field<&RewardObject::amount>();
    table.Field<&RewardObject::image>();
    table.Field<&RewardObject::animator>();
    table.Field<&RewardObject::parcel>();
}

void RewardObject::Init(std::string day, const std::vector<PlayerReward>& rewards) {
    const bool isOne = rewards.size() == 1;
    text->SetText(std::move(day));
    amount->SetText(isOne ? rewards[0].rewardQuantity : "");
    amount->object->SetActive(isOne);
    image->sprite = isOne ? rewards[0].rewardIcon : parcel;
}

void RewardObject::PlayAnimation(std::string_view trigger) { animator->SetTrigger(trigger); }

void RewardObject::PlayAnimation() {
    constexpr float SECONDS = .1f;
    Tweens::Fade(button->object, 0, {.seconds = SECONDS});
    Tweens::Scale(button->object, {1, 1}, {.seconds = SECONDS});
}

void RewardObject::RewardCheck(Asset<Sprite> mark) {
    text->SetText("");
    amount->SetText("");
    image->overrideSprite = std::move(mark);
}

void RewardObject::OverrideSprite(Asset<Sprite> mark) {
    PlayAnimation("Show");
    RewardCheck(std::move(mark));
}
