#pragma once

#include <functional>

#include "ui/RaisedPopup.h"

class Slider;

// Answers UserOptToWatchAd for as long as the game has no advert service: a notice for some seconds, then the reward.
// A request that comes while it is shown is a second tap on the same offer, and is ignored.
class AdvertNotice : public RaisedPopup {
public:
    bool Escape() override { return true; }  // an advert is watched to its end

    float seconds = 4;  // of real time
    Ref<Slider> bar;

    static void Describe(Class<AdvertNotice>& table);

protected:
    void OnFirstFrame() override;

private:
    void OnRequest(std::function<void()> rewardAction, std::string description);
    Routine Showing(std::function<void()> rewardAction);

    RoutineHandle _showing;
};
