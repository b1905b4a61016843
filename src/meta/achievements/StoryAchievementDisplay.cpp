#include "meta/achievements/StoryAchievementDisplay.h"

#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/sound/SoundClip.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/ScrollView.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "presentation/audio/AudioManager.h"
#include "ui/widgets/Text.h"

template class Registered<StoryAchievementDisplay>;

namespace {

constexpr float TIME_TO_LOOK = 1;  // seconds

bool IsNew(const StoryAchievement* achievement) {
    return achievement->Complete() && !M::PP()->GetSeenAchievements(true).Contains(achievement->type);
}

}  // namespace

void StoryAchievementDisplay::Describe(Class<StoryAchievementDisplay>& table) {
    table.Field<&StoryAchievementDisplay::achievementTitle>();
    table.Field<&StoryAchievementDisplay::labelObject>();
    table.Field<&StoryAchievementDisplay::labelText>();
    table.Field<&StoryAchievementDisplay::lockedIcon>();
    table.Field<&StoryAchievementDisplay::unlockedIcon>();
    table.Field<&StoryAchievementDisplay::animator>();
    table.Field<&StoryAchievementDisplay::newSound>();
    table.Operation("PlayNewSound", &StoryAchievementDisplay::PlayNewSound);
}

void StoryAchievementDisplay::OnEnabled() {
    if (labelText) labelText->SetKey(achievementTitle);
    const StoryAchievementsConfig* const config = M::CFG()->storyAchievementsConfig;
    const Ref<StoryAchievement> achievement = config ? config->Find(achievementTitle) : nullptr;
    const bool isUnlocked = achievement && achievement->Complete();
    if (achievement && achievement->lockedIcon) lockedIcon->sprite = achievement->lockedIcon;
    lockedIcon->object->SetActive(!isUnlocked);
    unlockedIcon->object->SetActive(isUnlocked);
    labelObject->SetActive(isUnlocked);
    if (!isUnlocked || !IsNew(achievement)) return;

    const auto newer = std::ranges::find(config->storyAchievements, achievement) + 1;
    _isLatest = std::none_of(newer, config->storyAchievements.end(), IsNew);
    PutUp();
    StartRoutine(SetAchievementAsSeen(achievement));
}

void StoryAchievementDisplay::PutUp() {
    if (animator) animator->SetTrigger("New");
    ScrollView* const wall = object->FindAbove<ScrollView>();
    if (wall && _isLatest) wall->CenterOn(*object);
}

void StoryAchievementDisplay::PlayNewSound() {
    if (_isLatest) M::AM()->PlaySound(newSound);
}

Routine StoryAchievementDisplay::SetAchievementAsSeen(Ref<StoryAchievement> storyAchievement) {
    co_await Seconds(TIME_TO_LOOK);
    if (storyAchievement) M::PP()->OnAchievementSeen(storyAchievement->type);
}
