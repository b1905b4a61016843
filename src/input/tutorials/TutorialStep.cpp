/*
 * Shows one hint, and takes it away and brings it back as the screen is covered and freed. The
 * home popup is settled once, in the constructor; after that each Update compares it with the
 * popup in front. A held `_rule` is the mark that the hint is on the screen.
 */
#include "input/tutorials/TutorialStep.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/language/LangManager.h"
#include "engine/scene/Object.h"
#include "engine/widgets/Canvas.h"
#include "input/ButtonBlocker.h"
#include "input/InputManager.h"
#include "input/tutorials/TutorialArrow.h"
#include "level/timeline/TimelineEvent.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"

// The two flags keep what was given at the start, since an empty Ref alone cannot tell an object
// that is gone from one that never was. `_look` is declared first because the others are worked
// out from it.
TutorialStep::TutorialStep(Look look, std::function<std::unique_ptr<ClickRule>()> makeRule)
    : _look(std::move(look)),
      _makeRule(std::move(makeRule)),
      _pointsAtSomething(_look.pointedAt),
      _home(HomeOf(_look)),
      _isInPopup(_home) {
    if (IsScreenFree(_home)) Appear();
}

bool TutorialStep::Update() {
    // The hint is still up when this answers false; it goes when the owner destroys the step.
    if (!IsPossible()) return false;
    if (!IsScreenFree(_home)) {
        Disappear();
    } else if (_rule) {
        _rule->Uphold();
    } else {
        Appear();
    }
    return true;
}

Popup* TutorialStep::PopupInFront() {
    for (Popup* popup : std::vector(M::UI()->openPopups) | std::views::reverse)
        if (popup && popup->blockGameplayControl) return popup;
    return nullptr;
}

// One that is about to open is not in front yet. What lies in the place or on a menu waits until no popup covers it.
Popup* TutorialStep::HomeOf(const Look& look) {
    if (look.home) return look.home;
    // Such a hint has no popup of its own to belong to, so it is tied to the one in front at this
    // moment, if there is one.
    if (!look.pointedAt || look.pointedAt->layer == Layer::Minigame) return PopupInFront();
    Popup* const around = look.pointedAt->FindAbove<Popup>();
    return around && around->blockGameplayControl ? around : nullptr;
}

bool TutorialStep::IsPossible() const {
    if (_isInPopup && (!_home || !_home->IsListed())) return false;
    if (!_pointsAtSomething) return true;
    if (!_look.pointedAt || !_look.pointedAt->IsActiveInHierarchy()) return false;
    const Canvas* const canvas = Canvas::Of(*_look.pointedAt);
    return !canvas || canvas->IsShown();
}

bool TutorialStep::IsScreenFree(const Popup* home) {
    const ButtonBlocker& blocker = *M::UI()->buttonBlocker;
    const bool isBlockedByOthers = blocker.blockerShown && !blocker.ServesTutorial();
    return !isBlockedByOthers && !M::IN()->GetTutorialBlocker().event && PopupInFront() == home;
}

void TutorialStep::Appear() {
    if (_look.pausesGame) {
        M::UI()->SheetFadeIn(0);  // the curtain would stop with the time, and swallow the click
        M::MM()->TimeScaleTutorial(true);
    }
    // The arrow has to come before the bubble, which is told to keep clear of it.
    if (_look.pointedAt) _arrow = TutorialArrow::Show(*_look.pointedAt, _look.arrowRotation, _look.arrowOffset);
    if (_look.speaker) ShowBubble();
    _rule = _makeRule();
}

void TutorialStep::Disappear() {
    // Emptying `_rule` first makes a second call do nothing, so the destructor can follow an
    // earlier Disappear without releasing the time scale twice.
    if (!std::exchange(_rule, nullptr) || !M::MM()) return;
    if (_bubble) _bubble->Hide();
    if (_arrow) _arrow->Destroy();
    if (_look.pausesGame) M::MM()->TimeScaleTutorial(false);
}

void TutorialStep::ShowBubble() {
    BubbleCanvas& canvas = *M::UI()->UITutorialBubbleCanvas;
    canvas.keptClear = _arrow;
    canvas.explained = _look.explained;
    _bubble = canvas.ShowTutorialBubble(_look.speaker, M::LANG()->Item(_look.message), BubbleType::SimpleNoTip);
}
