#include "meta/achievements/AchievementsMessagePopup.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/widgets/Canvas.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "meta/achievements/AchievementsPopup.h"
#include "meta/achievements/AchievementsPopupRow.h"
#include "presentation/audio/AudioManager.h"
#include "ui/UIManager.h"

template class Registered<AchievementsMessagePopup>;

namespace {

// The notice keeps off the stations of a level, and off what people say in a scene.
const char* WayIn() {
    const Timeline* const timeline = M::LM()->currentTimeline;
    const TimelineType part = timeline ? timeline->type : TimelineType::None;
    if (part == TimelineType::Gameplay) return "InGameplayState";
    return part == TimelineType::Intro || part == TimelineType::Outro ? "InSceneState" : "InState";
}

}  // namespace

void AchievementsMessagePopup::Describe(Class<AchievementsMessagePopup>& table) {
    table.Base<Popup>();
    table.Field("achievementRow", &AchievementsMessagePopup::achievementRow);
}

void AchievementsMessagePopup::Announce(Achievement* achievement, std::string titleKey) {
    _achievements.push_back({achievement, achievement->count, std::move(titleKey)});
}

// Nobody would see it behind the curtain, and the list shows by itself what is new.
void AchievementsMessagePopup::OnFrame() {
    if (M::UI()->achievementsPopup->IsListed()) {
        if (isOpen) animator->SetTrigger("OutState");
    } else if (!M::MM()->IsBetweenContents()) {
        Open();
    }
}

void AchievementsMessagePopup::Open() {
    std::erase_if(_achievements, [](const News& news) { return news.achievement->seen; });  // in the list, meanwhile
    if (isOpen || _achievements.empty()) return;
    const News news = std::move(_achievements.front());
    _achievements.pop_front();
    achievementRow->InitAchievemntUnlockNotification(news.achievement, news.count, news.title);
    achievementRow->UpdateIcons();

    isOpen = true;
    canvas->SetEnabled(true);
    animator->SetEnabled(true);
    animator->Rebind();
    animator->SetTrigger(WayIn());
    M::AM()->PlaySound(UISoundMarker::levelButtonUnlock, object);
}
