#include "meta/achievements/StoryAchievement.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/language/LangManager.h"
#include "engine/data/Class.h"

template class Registered<StoryAchievement>;

std::string StoryAchievement::MessageTitle() const { return M::LANG()->Item("storyPoster_update"); }
void StoryAchievement::SendUnlockEvent() { M::EM()->OnStoryAchievementUnlocked(title); }
