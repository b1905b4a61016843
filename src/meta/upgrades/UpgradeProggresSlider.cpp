/*
 * Drives one episode's bar of upgrade stars and the present at its end. Init sets the goal, and
 * SetProgress then moves the bar and refreshes the present, which is locked, due or taken. A click
 * on a present that is due starts a routine that plays the clip, records the episode as rewarded
 * and gives the reward. Whether it has been taken is read from the player's profile, not kept
 * here.
 */
#include "meta/upgrades/UpgradeProggresSlider.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/Slider.h"
#include "meta/economy/RewardManager.h"
#include "ui/widgets/Text.h"

template class Registered<UpgradeProggresSlider>;

namespace {

constexpr auto REWARD_TYPE = "episode_upgrade_reward";

std::string RewardId(std::string_view episodeId) { return Concat("reward_upgrade_", episodeId); }

}  // namespace

void UpgradeProggresSlider::Describe(Class<UpgradeProggresSlider>& table) {
    table.Field<&UpgradeProggresSlider::progressSlider>();
    table.Field<&UpgradeProggresSlider::sliderText>();
    table.Field<&UpgradeProggresSlider::rewardButton>();
    table.Field<&UpgradeProggresSlider::rewardTaken>();
}

// Earlier bars fill first: 7 stars for needs of 5 and 4 give 5 and 2. Stars beyond all the needs
// are dropped.
std::vector<int> UpgradeProggresSlider::ShareOut(int stars, const std::vector<int>& needs) {
    std::vector<int> shares;
    for (const int need : needs) {
        shares.push_back(std::min(stars, need));
        stars -= shares.back();
    }
    return shares;
}

void UpgradeProggresSlider::OnCreated() {
    rewardButton->onClick.Subscribe(this, &UpgradeProggresSlider::OnRewardClick);
}

// To be called before SetProgress, with a maxValue above 0, since the progress is divided by it.
// The bar starts from 0, so the first progress slides in from there.
void UpgradeProggresSlider::Init(std::string episodeId, int maxValue) {
    _episodeId = std::move(episodeId);
    _maxValue = maxValue;
    _currValue = 0;
    progressSlider->SetValueSilently(0);
}

void UpgradeProggresSlider::SetProgress(int stars) {
    constexpr float SECONDS = .5f;
    _currValue = stars;
    sliderText->SetText(Concat(stars, '/', _maxValue));
    // A slide that is still running is stopped, or two would set the value by turns. The new one
    // goes on from where the bar stands.
    Tweens::Stop(progressSlider->object, TweenKind::Value);
    // The factor 1.f keeps the division from being one of integers: 3 of 12 gives 0.25 and not 0.
    Tweens::Value(progressSlider->object, progressSlider->GetValue(), 1.f * stars / _maxValue,
                  [this](float value) { progressSlider->SetValueSilently(value); },
                  {.seconds = SECONDS, .ease = Ease::OutQuad, .realTime = true});
    RefreshReward();
}

bool UpgradeProggresSlider::IsRewardTaken() const { return M::PP()->GetRewardedEpisodeUpgrades().Contains(_episodeId); }

bool UpgradeProggresSlider::IsRewardDue() const { return ValueIsFull() && !IsRewardTaken(); }

void UpgradeProggresSlider::RefreshReward() {
    // The button shows before the present is due, but locked. It is hidden once the present is
    // taken, or when the episode has no reward.
    rewardButton->object->SetActive(!IsRewardTaken() && RewardManager::HasReward(REWARD_TYPE, RewardId(_episodeId)));
    rewardTaken->SetActive(IsRewardTaken());
    rewardButton->interactable = IsRewardDue();
    Animator& animator = Needed(rewardButton->object->Get<Animator>());
    // The opposite trigger is cleared, so that one left from an earlier refresh cannot turn the
    // animator back.
    animator.ResetTrigger(IsRewardDue() ? "lock" : "unlock");
    animator.SetTrigger(IsRewardDue() ? "unlock" : "lock");
}

void UpgradeProggresSlider::OnRewardClick() {
    // The present is still due while the clip plays, so the running routine is what keeps a second
    // click from giving it twice.
    if (IsRewardDue() && !_unwrapping.IsRunning()) _unwrapping = StartRoutine(UnwrapReward());
}

// The record is saved with what is in the present, so that no save holds the one without the other.
Routine UpgradeProggresSlider::UnwrapReward() {
    constexpr float SECONDS = .5f;  // of the clip "click"
    Needed(rewardButton->object->Get<Animator>()).SetTrigger("click");
    co_await RealSeconds(SECONDS);
    // Nothing has been recorded yet, so the present stays due.
    if (M::MM()->IsLoadingScene()) co_return;  // it waits for the next visit
    M::PP()->AddRewardedEpisodeUpgrades(_episodeId);
    RewardManager::RewardPlayer(REWARD_TYPE, RewardId(_episodeId), {.animate = true});
    RefreshReward();
}
