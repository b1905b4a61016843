#include "meta/achievements/StoryAchievement.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/language/LangManager.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "meta/achievements/AchievementsMessagePopup.h"
#include "ui/UIManager.h"

template class Registered<StoryAchievement>;

namespace {

constexpr auto ANNOUNCEMENT = "storyPoster_update";

}  // namespace

void StoryAchievement::Describe(Class<StoryAchievement>& table) {
    table.Base<Achievement>();
    table.Field<&StoryAchievement::lockedIcon>();
}

std::string StoryAchievement::MessageTitle() const { return M::LANG()->Item(ANNOUNCEMENT); }
void StoryAchievement::SendUnlockEvent() { M::EM()->OnStoryAchievementUnlocked(title); }
void StoryAchievement::ShowMessagePopup() { M::UI()->achievementsMessagePopup->Announce(this, ANNOUNCEMENT); }
