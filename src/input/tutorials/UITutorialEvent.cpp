/*
 * Makes a hint of a sequence into a step on the screen and chooses which click ends it. The choice
 * is left to a function that the step calls each time it appears, so the button is looked up
 * afresh.
 */
#include "input/tutorials/UITutorialEvent.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/scene/Object.h"
#include "engine/widgets/controls/Button.h"
#include "input/ClickCallback.h"
#include "input/SelectableObject.h"
#include "input/tutorials/TutorialStep.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/Popup.h"

void UITutorialEvent::Describe(Class<UITutorialEvent>& table) {
    table.Field<&UITutorialEvent::message>();
    table.Field<&UITutorialEvent::bubbleSpeaker>();
    table.Field<&UITutorialEvent::closeClickCallback>();
    table.Field<&UITutorialEvent::closeButton>();
    table.Field<&UITutorialEvent::isOffer>();
    table.Field<&UITutorialEvent::transformToSearchIn>();
    table.Field<&UITutorialEvent::objectNameToSearch>();
    table.Field<&UITutorialEvent::objectToPoint>();
    table.Field<&UITutorialEvent::arrowRotation>();
    table.Field<&UITutorialEvent::objectToSelect>();
}

std::unique_ptr<TutorialStep> UITutorialEvent::Play(Popup* popup, const std::function<void()>& close) const {
    TutorialStep::Look look{
        .message = message,
        .speaker = bubbleSpeaker,
        .pointedAt = objectToPoint,
        .arrowRotation = arrowRotation,
        .home = popup,
    };
    // The function keeps `this`, so the event must stay at its place in memory as long as the step
    // lives.
    return std::make_unique<TutorialStep>(std::move(look), [this, close] {
        // The callback goes before the button. With a button and `isOffer` set, any click closes
        // the hint, and the button is handed over as well.
        if (closeClickCallback) return ClickRule::Only(*closeClickCallback, close);
        Button* const button = CloseButton();
        return button && !isOffer ? ClickRule::Only(*button, close) : ClickRule::AnyClick(close, button);
    });
}

Button* UITutorialEvent::CloseButton() const {
    // A button that was given outright wins; the search is only for hints that have none.
    if (closeButton || !transformToSearchIn) return closeButton;
    const Object* const found = transformToSearchIn->FindDescendant(objectNameToSearch);
    return found ? found->Get<Button>() : nullptr;
}
