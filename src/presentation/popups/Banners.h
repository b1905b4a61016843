#pragma once

#include <queue>

#include "level/TimelineType.h"
#include "ui/Popup.h"

class Image;
class Timeline;
class TimelineEvent;

// An announcement that passes by itself while the level goes on. It is never among the hub's open popups, so it takes
// no input, dims nothing and does not hear the back key. Its animator ends it with `OnAnimationFinish`.
class Banner : public Popup {
public:
    void Open() override;
};

// Passes when the script sends its last guest in.
class LastCustomerPopup : public Banner {
public:
    void PlayLastCustomerSound();  // for the animator

    static void Describe(Class<LastCustomerPopup>& table);

protected:
    void OnCreated() override;

private:
    void OnRowStarted(TimelineEvent* row);
};

// Passes when the gameplay has been played to its end and is won.
class DayEndPopup : public Banner {
protected:
    void OnCreated() override;

private:
    void OnTimelineFinished(TimelineType type, Timeline*, bool lastStepSkipped);
};

// Announces a star, and flies it into the HUD when it closes. For scenes that want more ado than the gameplay makes.
class StarReachedPopup : public Popup {
public:
    using Popup::Open;
    void Init() override;
    void Open(int starNumber);
    void OnCloseAnimationFinish();  // for the animator: the oldest star that is announced flies

    Ref<Image> starImage;  // may be none

    static void Describe(Class<StarReachedPopup>& table);

private:
    std::queue<int> _starsToDisplay;
};
