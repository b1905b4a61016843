#pragma once

#include "ui/Popup.h"

class DailyTaskGift;
class DailyTaskPanel;
class Slider;
class UnlockTimer;

// Today's three tasks, one below the other, and a gift for all of them.
class DailyTasksPopup : public Popup {
public:
    using Popup::Open;
    void Open() override;
    void Refresh() override;

    Ref<UnlockTimer> timer;  // until the end of the day
    Ref<DailyTaskGift> allCompletedGift;
    Ref<Slider> allCompletedProgressSlider;
    std::vector<Ref<DailyTaskPanel>> dailyTaskPanels;

    static void Describe(Class<DailyTasksPopup>& table);

protected:
    void OnFirstFrame() override;

private:
    void UpdateDailyTaskPanels(int currentTask);
    void UpdateAllCompletedPanel(int currentTask);
    void OnAdShownAction(int position);
};
