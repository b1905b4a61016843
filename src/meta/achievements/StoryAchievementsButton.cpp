#include "meta/achievements/StoryAchievementsButton.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/data/Class.h"
#include "input/ClickCallback.h"

template class Registered<StoryAchievementsButton>;

void StoryAchievementsButton::Describe(Class<StoryAchievementsButton>& table) {
    table.Operation("Open", &StoryAchievementsButton::Open);
}

void StoryAchievementsButton::OnCreated() {
    ClickCallback* const taps = object->Get<ClickCallback>();
    if (taps) taps->AddAction(ActionButtonEventType::ButtonUp, this, &StoryAchievementsButton::Open);
}

void StoryAchievementsButton::Open() {
    M::MM()->PlayContent(ContentType::StoryAchievements, ContentType::Collectibles);
}
