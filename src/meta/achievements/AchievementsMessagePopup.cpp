#include "meta/achievements/AchievementsMessagePopup.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/Canvas.h"
#include "input/ButtonBlocker.h"
#include "input/tutorials/TutorialManager.h"
#include "input/tutorials/TutorialStep.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "map/navbar/NavbarPopup.h"
#include "meta/achievements/AchievementsPopup.h"
#include "meta/achievements/AchievementsPopupRow.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/hud/IngameMenu.h"
#include "ui/UIManager.h"

template class Registered<AchievementsMessagePopup>;

namespace {

constexpr double TIME_TO_SKIP = .5;  // until a scene that is skipped has made way for what follows

bool IsInLevel() { return M::UI()->currentMenu == M::UI()->gamePlayMenu; }

bool IsInScene() {
    const Timeline* const timeline = M::LM()->currentTimeline;
    return IsInLevel() && timeline && (timeline->type == TimelineType::Intro || timeline->type == TimelineType::Outro);
}

// Where it belongs is known once the scene, or the level, has begun.
bool IsKnownWhere() { return !IsInLevel() || M::LM()->currentTimeline; }

// On the map, what the last score leads to and all hints come first: between them is no time to read it. The hints of a
// level come and go with the work.
bool IsMoreToCome() {
    const NavbarPopup* const bar = M::UI()->navbarPopup;  // none: its file is damaged
    return !IsInLevel() && ((bar && bar->IsPlayingScore()) || M::TutorialManager()->IsHintDue());
}

// The notice keeps off the stations and the summary of a level, and off what people say in a scene.
const char* WayIn() { return IsInScene() ? "InSceneState" : IsInLevel() ? "InGameplayState" : "InState"; }

}  // namespace

void AchievementsMessagePopup::Describe(Class<AchievementsMessagePopup>& table) {
    table.Base<Popup>();
    table.Field<&AchievementsMessagePopup::achievementRow>();
}

void AchievementsMessagePopup::Init() {
    Popup::Init();
    M::EM()->PlayerProfileSelected.Subscribe(this, [this] { _achievements.clear(); });  // it was another player's news
}

void AchievementsMessagePopup::Announce(Achievement* achievement, std::string titleKey) {
    const double due = Time::RealNow() + (IsInScene() ? TIME_TO_SKIP : 0);
    _achievements.push_back({achievement, achievement->count, std::move(titleKey), due});
}

// Nobody would see it behind the curtain or a popup, it would lie on a hint, and the list shows by itself what is new.
void AchievementsMessagePopup::OnFrame() {
    const bool isCovered = TutorialStep::PopupInFront() || M::UI()->buttonBlocker->AwaitsPress();
    const Popup* const list = M::UI()->achievementsPopup;
    if (list && list->IsListed()) {
        if (isOpen) animator->SetTrigger("OutState");
    } else if (isOpen && (isCovered || (_isInScene && !IsInScene()))) {
        TellAgain();
    } else if (!isCovered && !M::MM()->IsBetweenContents() && IsKnownWhere() && !IsMoreToCome()) {
        Open();
    }
}

// It goes for now. At the foot of the scene that is over, it would lie on the buttons of what follows.
void AchievementsMessagePopup::TellAgain() {
    if (std::exchange(_isPutOff, true)) return;
    _achievements.push_front(_shown);
    animator->SetTrigger("OutState");
}

void AchievementsMessagePopup::Open() {
    std::erase_if(_achievements, [](const News& news) { return news.achievement->seen; });  // in the list, meanwhile
    if (isOpen || _achievements.empty() || Time::RealNow() < _achievements.front().due) return;
    _shown = std::move(_achievements.front());
    _achievements.pop_front();
    _isInScene = IsInScene();
    _isPutOff = false;
    // The canvas is as high as the window's shape has it: in a scene, the notice's place counts from the foot.
    const float edge = _isInScene ? 0.f : 1.f;
    achievementRow->object->SetAnchors({{.5f, edge}, {.5f, edge}});
    achievementRow->InitAchievemntUnlockNotification(_shown.achievement, _shown.count, _shown.title);
    achievementRow->UpdateIcons();

    isOpen = true;
    canvas->SetEnabled(true);
    animator->SetEnabled(true);
    animator->Rebind();
    animator->SetTrigger(WayIn());
    M::AM()->PlaySound(UISoundMarker::levelButtonUnlock, object);
}
