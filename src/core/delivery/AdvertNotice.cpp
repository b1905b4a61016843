/*
 * Answers a request to watch an advert with a timed popup and then calls the reward. The first
 * frame subscribes to the event; each request accepted starts one routine, whose handle tells
 * whether a notice is still showing.
 */
#include "core/delivery/AdvertNotice.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Slider.h"

template class Registered<AdvertNotice>;

void AdvertNotice::Describe(Class<AdvertNotice>& table) {
    table.Base<Popup>();
    table.Field<&AdvertNotice::seconds>();
    table.Field<&AdvertNotice::bar>();
}

void AdvertNotice::OnFirstFrame() {
    RaisedPopup::OnFirstFrame();
    Init();
    M::EM()->UserOptToWatchAd.Subscribe(this, &AdvertNotice::OnRequest);
}

void AdvertNotice::OnRequest(std::function<void()> rewardAction, std::string) {
    if (!_showing.IsRunning()) _showing = StartRoutine(Showing(std::move(rewardAction)));
}

// A change of content closes the notice early. The player has asked all the same, and gets the reward.
Routine AdvertNotice::Showing(std::function<void()> rewardAction) {
    Open();
    SetOnTop();
    // With 4 seconds, the bar stands at a quarter after one. The loop ends before the fraction
    // reaches 1, so the bar is filled afterwards.
    for (double shown = 0; shown < seconds && isOpen; shown += Time::RealDelta()) {
        bar->SetFraction(shown / seconds);
        co_await NextFrame();
    }
    bar->SetFraction(1);
    if (isOpen) Close();
    if (rewardAction) rewardAction();
}
