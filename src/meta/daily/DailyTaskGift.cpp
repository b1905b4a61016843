#include "meta/daily/DailyTaskGift.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/economy/RewardManager.h"
#include "presentation/audio/AudioManager.h"

template class Registered<DailyTaskGift>;

namespace {

// The player may close the tasks meanwhile, and still sees what was inside.
Routine HandOver(std::vector<PlayerReward> rewards) {
    constexpr float UNWRAPPING_SECONDS = .5f;
    co_await RealSeconds(UNWRAPPING_SECONDS);
    if (!M::MM()->IsBetweenContents()) RewardManager::Show(std::move(rewards), {.animate = true});
}

}  // namespace

void DailyTaskGift::Describe(Class<DailyTaskGift>& table) {
    table.Field<&DailyTaskGift::button>();
    table.Field<&DailyTaskGift::animator>();
}

void DailyTaskGift::OnFirstFrame() { button->onClick.Subscribe(this, &DailyTaskGift::Open); }

void DailyTaskGift::Lock() {
    button->interactable = false;
    animator->Rebind();
}

void DailyTaskGift::Unlock() {
    button->interactable = true;
    animator->SetTrigger("unlock");
}

void DailyTaskGift::Open() {
    button->interactable = false;
    animator->SetTrigger("click");
    M::AM()->PlaySound(UISoundMarker::levelButtonUnlock);
    M::RewardManager()->StartRoutine(HandOver(M::DailyTasksManager()->ClaimGift()));
}
