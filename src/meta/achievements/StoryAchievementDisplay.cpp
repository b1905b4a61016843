#include "meta/achievements/StoryAchievementDisplay.h"

#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/sound/SoundClip.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/ScrollView.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "presentation/audio/AudioManager.h"
#include "ui/widgets/Text.h"

template class Registered<StoryAchievementDisplay>;

namespace {

constexpr float TIME_TO_LOOK = 1;  // seconds

bool IsSeen(const StoryAchievement& achievement) { return M::PP()->GetSeenAchievements(true).Contains(achievement.type); }

}  // namespace

void StoryAchievementDisplay::Describe(Class<StoryAchievementDisplay>& table) {
    table.Field("achievementTitle", &StoryAchievementDisplay::achievementTitle);
    table.Field("labelObject", &StoryAchievementDisplay::labelObject);
    table.Field("labelText", &StoryAchievementDisplay::labelText);
    table.Field("lockedIcon", &StoryAchievementDisplay::lockedIcon);
    table.Field("unlockedIcon", &StoryAchievementDisplay::unlockedIcon);
    table.Field("animator", &StoryAchievementDisplay::animator);
    table.Field("newSound", &StoryAchievementDisplay::newSound);
    table.Operation("PlayNewSound", [](StoryAchievementDisplay& poster) { M::AM()->PlaySound(poster.newSound); });
}

void StoryAchievementDisplay::OnEnabled() {
    if (labelText) labelText->SetKey(achievementTitle);
    const StoryAchievementsConfig* const config = M::CFG()->storyAchievementsConfig;
    const Ref<StoryAchievement> achievement = config ? config->Find(achievementTitle) : nullptr;
    const bool isUnlocked = achievement && achievement->Complete();
    lockedIcon->object->SetActive(!isUnlocked);
    unlockedIcon->object->SetActive(isUnlocked);
    labelObject->SetActive(isUnlocked);
    if (!isUnlocked || IsSeen(*achievement)) return;
    PutUp();
    StartRoutine(SetAchievementAsSeen(achievement));
}

void StoryAchievementDisplay::PutUp() {
    if (ScrollView* const wall = object->FindAbove<ScrollView>()) wall->CenterOn(*object);
    if (animator) animator->SetTrigger("New");
}

Routine StoryAchievementDisplay::SetAchievementAsSeen(Ref<StoryAchievement> storyAchievement) {
    co_await Seconds(TIME_TO_LOOK);
    if (storyAchievement) M::PP()->OnAchievementSeen(storyAchievement->type);
}
