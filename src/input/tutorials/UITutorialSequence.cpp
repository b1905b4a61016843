/*
 * Leads the player through a list of hints on one screen. Initialize arms the sequence and listens
 * for the trigger, which starts HandleEvent; that waits for a free screen and plays the current
 * hint. Each close moves `_currentEventIndex` on, until Finish saves the sequence as seen and
 * announces its end. Disable keeps the index, so the next Initialize goes on with the same hint.
 */
#include "input/tutorials/UITutorialSequence.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "input/tutorials/TutorialManager.h"
#include "input/tutorials/TutorialStep.h"
#include "input/tutorials/UITutorialConfig.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"

template class Registered<UITutorialSequence>;

UITutorialSequence::UITutorialSequence() = default;
UITutorialSequence::~UITutorialSequence() = default;

void UITutorialSequence::Describe(Class<UITutorialSequence>& table) {
    table.Base<InputView>();
    table.Field<&UITutorialSequence::customID>();
    table.Field<&UITutorialSequence::playOnPremium>();
    table.Field<&UITutorialSequence::playOnF2P>();
    table.Field<&UITutorialSequence::showMultipleTimes>();
    table.Field<&UITutorialSequence::triggerDelay>();
    table.Field<&UITutorialSequence::lifeTime>();
    table.Field<&UITutorialSequence::triggerEvent>();
    table.Field<&UITutorialSequence::triggerConditions>();
    table.Field<&UITutorialSequence::tutorialEvents>();
    table.Operation("OnMouseClick", &UITutorialSequence::OnMouseClick);
}

// A popup's object is always active, so the popup itself tells when it is shown and hidden.
void UITutorialSequence::OnEnabled() {
    if (!object->Get<Popup>()) Initialize();
}

void UITutorialSequence::OnDisabled() {
    if (!object->Get<Popup>()) Disable();
}

void UITutorialSequence::Initialize() {
    const UITutorialConfig* const config = M::CFG() ? M::CFG()->uiTutorialConfig.Get() : nullptr;
    // Overrides cannot be taken from a config that is not ready. `_initialized` stays false here,
    // so a later call does the whole work.
    if (config && !config->initialized) return;
    // The overrides and the profile subscription are wanted once, though this runs each time the
    // screen is shown.
    if (!std::exchange(_initialized, true)) {
        TakeOverrides();
        M::EM()->PlayerProfileSelected.Subscribe(this, [this] { _currentEventIndex = 0; });
    }

    const bool isSeen = std::ranges::count(M::PP()->GetSeenUITutorials(), GetSequeneID()) > 0;
    const bool comesAgain = C::IF_ENABLE_FREE_TO_PLAY && showMultipleTimes;
    if (!M::UI()->Initialized() || (isSeen && !comesAgain) || tutorialEvents.empty()) return;
    // After a full run the index equals the number of hints. With three hints it is 3 and becomes
    // 2, so a sequence that comes again shows its last one. The check for an empty list above
    // keeps the subtraction from wrapping round.
    _currentEventIndex = std::min(_currentEventIndex, tutorialEvents.size() - 1);
    _initialContent = M::MM()->GetContentType();
    _armed = true;
    _awaitsCloseButton = triggerEvent == EventType::CloseButtonEnabled;
    SubscribeToEvents();
    if (triggerEvent == EventType::None && CheckConditions()) PlayCurrentEvent();
}

void UITutorialSequence::Disable() {
    _armed = _awaitsCloseButton = false;
    _listener = nullptr;
    // A HandleEvent that still waits must end here, or it could go on after the screen is hidden.
    StopAllRoutines();
    StopShowing();
}

void UITutorialSequence::TakeOverrides() {
    const UITutorialConfig* const config = M::CFG()->uiTutorialConfig;
    // The lookup uses the id from before the changes. Without a `customID`, new conditions give
    // the sequence a new id, and that later one is what the profile is asked for and saves.
    const auto* const changes = config ? config->GetSequenceParams(GetSequeneID()) : nullptr;
    if (!changes) return;
    triggerEvent = changes->triggerEvent.value_or(triggerEvent);
    triggerConditions = changes->triggerConditions.value_or(triggerConditions);
    tutorialEvents = changes->tutorialEvents.value_or(tutorialEvents);
}

// Without a `customID`, an object "Shop" with one condition gives "Shop", the condition's type,
// its argument and "True" or "False", all run together. Renaming the object or changing a
// condition therefore makes a sequence that was seen count as new.
std::string UITutorialSequence::GetSequeneID() const {
    if (!customID.empty()) return customID;
    std::string id = object->name;
    for (const TutorialCondition& condition : triggerConditions)
        id += Concat(EnumName(condition.conditionType), condition.argument, condition.value ? "True" : "False");
    return id;
}

void UITutorialSequence::SubscribeToEvents() {
    // The trigger hangs on this object and not on the component, so it can be dropped alone while
    // the subscription to the profile's selection stays.
    _listener = std::make_unique<Tracked>();
    EventManager& events = *M::EM();
    const auto listenTo = [this](auto& event) { event.Subscribe(_listener.get(), [this] { OnTriggered(); }); };
    switch (triggerEvent) {
        case EventType::None:
        case EventType::CloseButtonEnabled:
            // Neither has an event to listen to: Initialize plays the first itself, and OnFrame
            // watches for the button of the second.
            return;
        case EventType::ContentLoaded:
            return listenTo(events.ContentLoaded);
        case EventType::MLTransitionAnimationEnded:
            return listenTo(events.MLTransitionAnimationEnded);
        case EventType::CollectiblePurchased:
            return listenTo(events.CollectiblePurchased);
        case EventType::CollectibleUnlocked:
            return listenTo(events.CollectibleUnlocked);
        case EventType::MenuShown:
            return listenTo(events.MenuShown);
        case EventType::MenuTransitionEnded:
            return listenTo(events.SceneTransitionEnded);
        case EventType::MenuBackgroundShown:
            return listenTo(events.MenuBackgroundShown);
        case EventType::LocationMarkerStateShown:
            return listenTo(events.LocationMarkerStateShown);
        case EventType::ObjectiveOpened:
            return listenTo(events.ObjectiveOpened);
        case EventType::UITutorialSequenceFinished:
            return listenTo(events.UITutorialSequenceFinished);
    }
}

void UITutorialSequence::OnTriggered() {
    // A trigger during a hint is ignored. The manager gets the handle so that it knows of a hint
    // that is still waiting.
    if (!_step && (C::IF_ENABLE_FREE_TO_PLAY ? playOnF2P : playOnPremium))
        M::TutorialManager()->Expect(StartRoutine(HandleEvent()));
}

// A moment of peace between two popups is not enough to begin in.
Routine UITutorialSequence::HandleEvent() {
    const auto isFree = [this] { return M::TutorialManager()->IsReady() && TutorialStep::IsScreenFree(Home()); };
    do {
        co_await Until(isFree);
        if (triggerDelay > 0) co_await RealSeconds(triggerDelay);
    } while (!isFree());
    // Much can change during the wait. Two triggers may also have started two routines; the first
    // to show its hint sets `_step`, and the other ends here.
    if (!_armed || _step || !CheckConditions()) co_return;
    M::IN()->SetView(this);
    PlayCurrentEvent();
}

bool UITutorialSequence::CheckConditions() const {
    // `all_of` holds for an empty list, so the rule that there has to be a condition needs its own
    // test.
    return !triggerConditions.empty() && std::ranges::all_of(triggerConditions, &TutorialCondition::Check);
}

// A popup that leaves the clicks to what lies behind it is like a part of the menu.
Popup* UITutorialSequence::Home() const {
    Popup* const popup = object->Get<Popup>();
    return popup && popup->blockGameplayControl ? popup : nullptr;
}

void UITutorialSequence::OnFrame() {
    if (_step) {
        // Leaving the content ends the whole sequence as seen, even if hints remain.
        if (M::MM()->GetContentType() != _initialContent) return CloseCurrentEvent(true);
        // A hint that no longer makes sense is only taken away. Nothing is saved and the listener
        // stays, so the trigger can bring the same hint again.
        if (!_step->Update()) StopShowing();
    } else if (_awaitsCloseButton && IsFirstCloseButtonActive() && CheckConditions()) {
        // Cleared first, or every further frame with the button active would trigger again.
        _awaitsCloseButton = false;
        OnTriggered();
    }
}

bool UITutorialSequence::IsFirstCloseButtonActive() const {
    // The first hint that has a button decides alone, even when that button is inactive and a
    // later one is not.
    for (const UITutorialEvent& event : tutorialEvents)
        if (const Button* const button = event.CloseButton()) return button->object->IsActiveInHierarchy();
    return false;
}

void UITutorialSequence::PlayCurrentEvent() {
    InputManager& input = *M::IN();
    // The index has to be in range here: Initialize limits it, and CloseCurrentEvent checks it
    // before it plays the next.
    const UITutorialEvent& event = tutorialEvents[_currentEventIndex];
    input.DeselectSelectedObjects();
    ClearView();
    if (event.objectToSelect) {
        AddSlotToView(event.objectToSelect);
        input.SetSelectableObject(event.objectToSelect);
    }
    _step = event.Play(Home(), [this] { CloseCurrentEvent(false); });
    _shownSince = Time::RealNow();
    // The next hint of the same sequence comes through here too, and the list should hold the
    // sequence once.
    if (std::ranges::count(input.UITutorialSequences, this, &Ref<UITutorialSequence>::Get) == 0)
        input.UITutorialSequences.push_back(this);
}

void UITutorialSequence::OnMouseClick() {
    // With a `lifeTime` of 1, a click after 0.4 seconds is ignored and one after 1.2 seconds
    // closes the hint.
    if (!_step || Time::RealNow() - _shownSince <= lifeTime) return;
    const UITutorialEvent& event = tutorialEvents[_currentEventIndex];
    if (!event.closeClickCallback && !event.CloseButton()) CloseCurrentEvent(false);
}

void UITutorialSequence::CloseCurrentEvent(bool disableNextEvent) {
    // The old step goes first, taking its bubble, arrow and click rule with it before the next
    // hint is shown.
    _step = nullptr;
    ++_currentEventIndex;
    if (!disableNextEvent && _currentEventIndex < tutorialEvents.size()) return PlayCurrentEvent();
    Finish();
}

void UITutorialSequence::StopShowing() {
    _step = nullptr;
    if (!M::IN()) return;
    std::erase(M::IN()->UITutorialSequences, this);
    ReturnToPreviousView();
}

void UITutorialSequence::Finish() {
    _armed = _awaitsCloseButton = false;
    // The end of a sequence can itself be the trigger, so the listener is dropped before the
    // announcement below; otherwise this sequence would answer its own end.
    _listener = nullptr;
    StopShowing();
    // Saved before the event is sent, so those who listen already find it in the profile.
    M::PP()->SetSeenUITutorial(GetSequeneID());
    M::EM()->OnUITutorialSequenceFinished(GetSequeneID());
}
