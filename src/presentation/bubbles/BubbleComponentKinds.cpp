/*
 * Holds the rules for bubbles without a tip, for two kinds of cloud and for tutorial questions. At
 * a refresh each sizes the body and adapts what depends on it, such as the background or the place
 * of the text. The thought also changes its picture on a timer, while a question takes the input
 * view at its opening and hands the answer to the canvas.
 */
#include "presentation/bubbles/BubbleComponentKinds.h"

#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "input/DoublePress.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "level/LevelManager.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"

template class Registered<BubbleComponentSimpleNoTip>;
template class Registered<BubbleComponentMind>;
template class Registered<BubbleComponentThought>;
template class Registered<BubbleComponentTutorialQuestion>;
template class Registered<BubbleComponentTutorialQuestionNoTip>;

namespace {

constexpr float NARROWEST_CLOUD = .8f;  // of its drawn width; below that the lobes in its middle turn into spikes

}  // namespace

void BubbleComponentSimpleNoTip::ComponentSpecificUpdate() {
    bubble->HideTip();
    bubble->SetDefaultSize();
}

void BubbleComponentMind::Describe(Class<BubbleComponentMind>& table) {
    table.Field<&BubbleComponentMind::mindBackground>();
    table.Field<&BubbleComponentMind::thoughtBackground>();
    table.Field<&BubbleComponentMind::mindMargin>();
}

void BubbleComponentMind::ComponentSpecificUpdate() {
    // The size comes first, because the choice of cloud compares the finished width. If the wide
    // cloud is drawn 200 wide, a body narrower than 160 gets the small one.
    bubble->SetDefaultSize(mindMargin);
    const bool squeezesCloud = bubble->backgroundsRT->Size().x < mindBackground->Size().x * NARROWEST_CLOUD;
    bubble->rectangularI->sprite = squeezesCloud ? thoughtBackground : mindBackground;
}

void BubbleComponentThought::Describe(Class<BubbleComponentThought>& table) {
    table.Base<BubbleComponentMind>();
    table.Field<&BubbleComponentThought::icon>();
    table.Field<&BubbleComponentThought::thoughtDelayBetweenSprites>();
}

void BubbleComponentThought::ComponentSpecificUpdate() {
    // Done for both cases: it starts again at the first picture, or hides the icon when there are
    // none and the text is shown as a mind.
    ShowThought(0);
    if (bubble->GetSprites().empty()) return BubbleComponentMind::ComponentSpecificUpdate();
    bubble->textT->object->SetActive(false);
    bubble->rectangularI->sprite = thoughtBackground;
    // The body takes the cloud's own size whatever the pictures measure, so it does not jump when
    // they change.
    bubble->SetBodySize(thoughtBackground->Size());
}

void BubbleComponentThought::OnFrame() {
    _timeLeftForChange -= Time::Delta();
    // The time runs on during a minigame but the picture stays, so an overdue change comes in the
    // first frame after it.
    if (_timeLeftForChange <= 0 && !M::LM()->minigameIsActive) ShowThought(_thoughtIndex + 1);
}

void BubbleComponentThought::ShowThought(size_t index) {
    const BubbleSprites& sprites = bubble->GetSprites();
    // An index past the end starts over: with three pictures, 3 becomes 0. This also covers a list
    // that has grown shorter, and an empty one.
    _thoughtIndex = index < sprites.size() ? index : 0;
    _timeLeftForChange = thoughtDelayBetweenSprites;
    icon->sprite = sprites.empty() ? nullptr : sprites[_thoughtIndex];
    icon->object->SetActive(icon->sprite != nullptr);
}

void BubbleComponentTutorialQuestion::Describe(Class<BubbleComponentTutorialQuestion>& table) {
    table.Field<&BubbleComponentTutorialQuestion::tutorialButtonsContainerRT>();
    table.Field<&BubbleComponentTutorialQuestion::tutorialButtonYes>();
    table.Operation("AnswerYes", &BubbleComponentTutorialQuestion::AnswerYes);
    table.Operation("AnswerNo", &BubbleComponentTutorialQuestion::AnswerNo);
}

// Not at a refresh: by then a popup may lie over it.
void BubbleComponentTutorialQuestion::OnOpen() {
    // For the length of a double press the buttons ignore input, so a quick second press does not
    // answer a question that has only just appeared.
    tutorialButtonsContainerRT->GetOrAdd<FadeGroup>()->Deafen(DoublePress::SECONDS);
    bubble->Init();
    M::IN()->SetView(bubble);
    M::IN()->SetSelectableObject(tutorialButtonYes->object->Get<SelectableObject>());
}

void BubbleComponentTutorialQuestion::ComponentSpecificUpdate() {
    ManageTips();
    const Vec2 buttons = tutorialButtonsContainerRT->Size();
    // The buttons' height is added as a margin, which leaves room for them below the text.
    bubble->SetDefaultSize({0, buttons.y});
    const Vec2 body = bubble->backgroundsRT->Size();
    // Only ever widened. Buttons of 120 by 30 under a body of 90 by 80 make it 120 by 80, and the
    // text then moves up by 15, half the buttons' height.
    bubble->SetBodySize({std::max(body.x, buttons.x), body.y});
    bubble->textT->object->SetAnchoredPosition({0, buttons.y / 2});
}

// The view is given back first: the answer may ask the next question.
void BubbleComponentTutorialQuestion::AnswerYes() {
    bubble->ReturnToPreviousView();
    bubble->GetCanvas().TutorialYes();
}

void BubbleComponentTutorialQuestion::AnswerNo() { bubble->GetCanvas().TutorialNo(); }

// Called at each refresh, before the body is sized.
void BubbleComponentTutorialQuestionNoTip::ManageTips() { bubble->HideTip(); }
