#include "presentation/popups/Banners.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Image.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/timeline/Timeline.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/IngameMenu.h"
#include "ui/UIManager.h"

template class Registered<Banner>;
template class Registered<LastCustomerPopup>;
template class Registered<DayEndPopup>;
template class Registered<StarReachedPopup>;

void Banner::Open() {
    isOpen = true;
    canvas->SetEnabled(true);
    animator->SetEnabled(true);
    animator->Rebind();
}

void LastCustomerPopup::Describe(Class<LastCustomerPopup>& table) {
    table.Base<Popup>();
    table.Operation("PlayLastCustomerSound", &LastCustomerPopup::PlayLastCustomerSound);
}

void LastCustomerPopup::OnCreated() {
    Banner::OnCreated();
    M::EM()->TimelineEventStarted.Subscribe(this, &LastCustomerPopup::OnRowStarted);
}

void LastCustomerPopup::OnRowStarted(TimelineEvent* row) {
    const Timeline* const script = M::LM()->currentTimeline;
    if (script && script->type == TimelineType::Gameplay && script->IsLastOrder(*row)) Open();
}

void LastCustomerPopup::PlayLastCustomerSound() { M::AM()->PlaySound(UISoundMarker::lastCustomer, M::AM()->object); }

void DayEndPopup::OnCreated() {
    Banner::OnCreated();
    M::EM()->TimelineFinished.Subscribe(this, &DayEndPopup::OnTimelineFinished);
}

void DayEndPopup::OnTimelineFinished(TimelineType type, Timeline*, bool lastStepSkipped) {
    if (type == TimelineType::Gameplay && !lastStepSkipped && M::LM()->IsLevelCompleted()) Open();
}

void StarReachedPopup::Describe(Class<StarReachedPopup>& table) {
    table.Base<Popup>();
    table.Field<&StarReachedPopup::starImage>();
    table.Operation("Announce", [](StarReachedPopup& popup, int starNumber) { popup.Open(starNumber); });
    table.Operation("OnCloseAnimationFinish", &StarReachedPopup::OnCloseAnimationFinish);
}

void StarReachedPopup::Init() {
    Popup::Init();
    _starsToDisplay = {};
}

void StarReachedPopup::Open(int starNumber) {
    _starsToDisplay.push(starNumber);
    if (_starsToDisplay.size() == 1) Announce();
}

void StarReachedPopup::Announce() {
    starImage->sprite = M::UI()->GetDifficultyStarSprite(M::LM()->MainGameplay()->currentDifficulty, false);
    Open();
}

void StarReachedPopup::OnCloseAnimationFinish() {
    if (_starsToDisplay.empty()) return;
    M::UI()->gamePlayMenu->currentHUD->FlyStarIn(_starsToDisplay.front(), starImage->object->Position());
    _starsToDisplay.pop();
    if (!_starsToDisplay.empty()) Announce();
}
