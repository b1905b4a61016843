#include "meta/achievements/AchievementsPopupRow.h"

#include "core/C.h"
#include "core/M.h"
#include "core/delivery/StreamingAssetsManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/Slider.h"
#include "input/SelectableObject.h"
#include "meta/achievements/AchievementStar.h"
#include "meta/achievements/AchievementsConfig.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/economy/RewardManager.h"
#include "presentation/audio/AudioManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<AchievementsPopupRow>;

namespace {

constexpr Color UNREACHED = Color::Hex(0x7d95a3);
constexpr UISoundMarker STAR_SOUNDS[] = {UISoundMarker::summaryStar1, UISoundMarker::summaryStar2,
                                         UISoundMarker::summaryStar3};

}  // namespace

void AchievementsPopupRow::Describe(Class<AchievementsPopupRow>& table) {
    table.Field<&AchievementsPopupRow::previousStageIcon>();
    table.Field<&AchievementsPopupRow::currentStageIcon>();
    table.Field<&AchievementsPopupRow::title>();
    table.Field<&AchievementsPopupRow::description>();
    table.Field<&AchievementsPopupRow::progressText>();
    table.Field<&AchievementsPopupRow::progressSlider>();
    table.Field<&AchievementsPopupRow::stars>();
    table.Field<&AchievementsPopupRow::claimButton>();
    table.Field<&AchievementsPopupRow::rewardText>();
    table.Field<&AchievementsPopupRow::rewardCurrencyImage>();
    table.Operation("OnClaimButtonClick", &AchievementsPopupRow::OnClaimButtonClick);
    table.Operation("OnUnlockAnimationEnd", &AchievementsPopupRow::OnUnlockAnimationEnd);
    table.Operation("OnReceiveAnimationWhenInvisible", &AchievementsPopupRow::OnReceiveAnimationWhenInvisible);
}

// Whichever has the focus, the frame is around the whole row, so that the stick goes from one row to the next.
void AchievementsPopupRow::Init(Achievement* achievement) {
    Needed(claimButton->object->Get<SelectableObject>()).frameTarget = object;
    Show(achievement, achievement->count);
    title->SetKey(achievement->title);
    description->SetKey(achievement->description);
    ShowProgress();
    ShowStars();
    ShowClaimButton();
    ShowRewardForCurrentStage();
    if (_reached > 0 && !IsUnseen()) Needed(object->Get<Animator>()).SetTrigger("unlocked");
}

void AchievementsPopupRow::InitAchievemntUnlockNotification(Achievement* achievement, int count,
                                                            const std::string& rowTittle) {
    Show(achievement, count);
    title->SetKey(rowTittle);
    description->SetKey(achievement->title);
}

void AchievementsPopupRow::Show(Achievement* achievement, int count) {
    _achievement = achievement;
    _count = count;
    _reached = std::ranges::count_if(achievement->stages, [count](const auto& stage) { return stage.goal <= count; });
}

const Achievement::Stage& AchievementsPopupRow::StageNear(int index) const {
    const auto& stages = _achievement->stages;
    return stages[std::clamp<int>(index, 0, std::ssize(stages) - 1)];
}

void AchievementsPopupRow::ShowProgress() {
    const int goal = StageNear(_reached).goal, done = std::min(_count, goal);
    progressText->SetText(Concat(done, " / ", goal));
    progressSlider->SetValueSilently(static_cast<float>(done) / goal);
}

// The last one reached waits for its unlock to be seen. A single stage needs no star.
void AchievementsPopupRow::ShowStars() {
    if (stars.empty()) return;
    const int stages = std::ssize(_achievement->stages), seen = IsUnseen() ? _reached - 1 : _reached;
    stars.front()->object->Parent()->SetActive(stages > 1);
    for (int index = 0; index < std::ssize(stars); ++index) {
        stars[index]->object->SetActive(index < stages);
        if (index < seen) stars[index]->Unlock(true);
    }
}

void AchievementsPopupRow::ShowClaimButton() {
    const bool isDue = C::IF_ENABLE_FREE_TO_PLAY && _achievement->HasRewardToClaim();
    claimButton->object->SetActive(isDue);
    progressSlider->object->SetActive(!isDue);
    Needed(object->Get<SelectableObject>()).SetEnabled(!isDue);
}

SelectableObject* AchievementsPopupRow::GetSelectableObject() const {
    const Object& place = claimButton->object->IsActiveSelf() ? *claimButton->object : *object;
    return place.Get<SelectableObject>();
}

void AchievementsPopupRow::ShowRewardForCurrentStage() {
    const int next = M::PP()->GetStageRewardTakenOfAchievement(_achievement->type) + 1;
    const bool exists = C::IF_ENABLE_FREE_TO_PLAY && next < std::ssize(_achievement->stages);
    const int diamonds =
        exists ? AchievementsConfig::GetAchievementRewards(next).Get(PurchaseManager::PREMIUM_CURRENCY_CODE) : 0;
    rewardText->object->Parent()->SetActive(diamonds > 0);
    rewardText->SetText(ToText(diamonds));
}

// What is hidden in the present look needs no picture.
void AchievementsPopupRow::UpdateIcons() {
    if (_reached > 0) StartRoutine(LoadIcon(currentStageIcon, StageNear(_reached - 1).iconFileName));
    if (!previousStageIcon || (_reached > 0 && !IsUnseen())) return;
    StartRoutine(LoadIcon(previousStageIcon, StageNear(_reached - 2).iconFileName));
    previousStageIcon->color = _reached > 1 ? Color::WHITE : UNREACHED;
}

Routine AchievementsPopupRow::LoadIcon(Ref<Image> image, std::string fileName) {
    const std::string folder = Achievement::IconsDirectory().string();
    co_await M::StreamingAssetsManager()->SetSpriteOnImage(folder, fileName, Achievement::Stage::ICON_SIZE, image);
    if (image) image->SetEnabled(true);
}

bool AchievementsPopupRow::IsUnseen() const { return _reached > 0 && !_achievement->seen; }

Routine AchievementsPopupRow::HandleUnlock() {
    if (_reached <= std::min(std::ssize(stars), std::ssize(STAR_SOUNDS)) && _achievement->stages.size() > 1) {
        stars[_reached - 1]->Unlock(false);
        M::AM()->PlaySound(STAR_SOUNDS[_reached - 1], object);
        co_await Until([this] { return !stars[_reached - 1]->IsAnimating(); });
    }
    M::AM()->PlaySound(UISoundMarker::summaryDiamond, object);
    Needed(object->Get<Animator>()).SetTrigger("unlock");
}

void AchievementsPopupRow::OnUnlockAnimationEnd() {
    _achievement->seen = true;
    M::PP()->OnAchievementSeen(_achievement->type);
}

void AchievementsPopupRow::OnClaimButtonClick() {
    if (!_achievement->HasRewardToClaim()) return;
    const std::string& type = _achievement->type;
    const int stage = M::PP()->GetStageRewardTakenOfAchievement(type) + 1;
    const auto rewards = AchievementsConfig::GetAchievementRewards(stage);
    M::PP()->SaveAsOne([&] {
        M::PP()->IncreaseStageRewardTakenOfAchievement(type);
        RewardPlayer(rewards);
    });
    ShowClaimButton();
    M::AM()->PlaySound(UISoundMarker::summaryCoin, object);
    Needed(object->Get<Animator>()).SetTrigger("receiveReward");
    M::UI()->currencyCanvas->Refresh();
    if (const int diamonds = rewards.Get(PurchaseManager::PREMIUM_CURRENCY_CODE))
        M::RewardManager()->AnimateRewards(
            {{rewardCurrencyImage->sprite, ToText(diamonds), RewardType::PremiumCurrency}},
            rewardCurrencyImage->object->Position());
}

void AchievementsPopupRow::RewardPlayer(const OrderedMap<std::string, int>& rewards) const {
    const int target = _achievement->Complete() ? -1 : _reached;
    const std::string source = Concat(_achievement->MessageTitle(), "_stage_", target);
    if (const int coins = rewards.Get(PurchaseManager::COMMON_CURRENCY_CODE))
        M::PP()->AddVirtualCurrency(coins, "Achievement", source);
    if (const int diamonds = rewards.Get(PurchaseManager::PREMIUM_CURRENCY_CODE))
        M::PP()->AddPremiumCurrency(diamonds, "Achievement", source);
}
