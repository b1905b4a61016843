#pragma once

#include <vector>

#include "core/ContentType.h"
#include "input/tutorials/TutorialCondition.h"
#include "input/tutorials/UITutorialEvent.h"
#include "ui/InputView.h"

// Hints that lead through a menu or a popup, of which the component lies on the object. They are shown one after the
// other, once; the current view until then comes back at the end.
class UITutorialSequence : public InputView {
public:
    enum class EventType {
        None,  // as soon as the screen is shown
        ContentLoaded,
        MLTransitionAnimationEnded,
        CollectiblePurchased,
        CollectibleUnlocked,
        MenuShown,
        MenuTransitionEnded,
        MenuBackgroundShown,
        LocationMarkerStateShown,
        CloseButtonEnabled,  // of the first event that has a button
        ObjectiveOpened,
        UITutorialSequenceFinished,
    };

    UITutorialSequence();
    ~UITutorialSequence() override;

    void Initialize();  // its screen is shown: it waits for its trigger, unless it has been seen
    void Disable();     // its screen is hidden: what it shows is away, and comes again with the screen

    std::string GetSequeneID() const;

    // For a click that a file binds here: it closes a hint that any click may close, once that could have been read.
    void OnMouseClick();

    std::string customID;  // empty: made of the object's name and the conditions
    bool playOnPremium = true, playOnF2P = true;
    bool showMultipleTimes = false;  // in free-to-play, its last hint comes each time
    float triggerDelay = 0;          // real seconds
    float lifeTime = 1;              // real seconds before `OnMouseClick` closes a hint
    EventType triggerEvent = EventType::None;
    std::vector<TutorialCondition> triggerConditions;  // all have to hold, and there has to be one
    std::vector<UITutorialEvent> tutorialEvents;

    static void Describe(Class<UITutorialSequence>& table);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void TakeOverrides();
    void SubscribeToEvents();
    void OnTriggered();
    Routine HandleEvent();
    bool CheckConditions() const;
    Popup* Home() const;
    bool IsFirstCloseButtonActive() const;
    void PlayCurrentEvent();
    void CloseCurrentEvent(bool disableNextEvent);
    void StopShowing();
    void Finish();

    bool _initialized = false;
    bool _armed = false;
    bool _awaitsCloseButton = false;
    size_t _currentEventIndex = 0;
    double _shownSince = 0;
    ContentType _initialContent{};
    std::unique_ptr<Tracked> _listener;  // for the trigger
    std::unique_ptr<TutorialStep> _step;
};
