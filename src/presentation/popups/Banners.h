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

// Announces a star, and flies it into the HUD when it closes.
class StarReachedPopup : public Banner {
public:
    using Banner::Open;
    void Init() override;
    void Open(int starNumber);      // several are announced one after another
    void OnCloseAnimationFinish();  // for the animator

    Ref<Image> starImage;

    static void Describe(Class<StarReachedPopup>& table);

private:
    void Announce();

    std::queue<int> _starsToDisplay;
};
