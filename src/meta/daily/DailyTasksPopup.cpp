#include "meta/daily/DailyTasksPopup.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Slider.h"
#include "meta/daily/DailyTask.h"
#include "meta/daily/DailyTaskGift.h"
#include "meta/daily/DailyTaskPanel.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/daily/TimeManager.h"
#include "meta/daily/UnlockTimer.h"

template class Registered<DailyTasksPopup>;

void DailyTasksPopup::Describe(Class<DailyTasksPopup>& table) {
    table.Base<Popup>();
    table.Field<&DailyTasksPopup::timer>();
    table.Field<&DailyTasksPopup::allCompletedGift>();
    table.Field<&DailyTasksPopup::allCompletedProgressSlider>();
    table.Field<&DailyTasksPopup::dailyTaskPanels>();
}

void DailyTasksPopup::OnFirstFrame() {
    Popup::OnFirstFrame();
    M::EM()->NewDay.Subscribe(this, [this](bool) {
        if (IsListed()) Refresh();
    });
}

// New tasks would take the gift for all of the old ones away.
void DailyTasksPopup::Open() {
    if (!C::IF_ENABLE_FREE_TO_PLAY) return;
    DailyTasksManager& tasks = *M::DailyTasksManager();
    tasks.ActivateCurrentDailyTask(false);
    if (!tasks.CurrentDailyTask() && !tasks.HasGift() && !M::PP()->IsAllCompletedRewardTaken())
        tasks.RandomizeAndActivateNewDailyTasks();
    Popup::Open();
    Refresh();
}

void DailyTasksPopup::Refresh() {
    M::TimeManager()->DailyCheck();  // the map may have stood open since yesterday
    const auto tasks = M::PP()->GetDailyTasks();
    const int currentTask = tasks ? tasks->currentIndex : -1;
    UpdateDailyTaskPanels(currentTask);
    UpdateAllCompletedPanel(currentTask);
    timer->Init(M::TimeManager()->GetTimeToNewDay() + Duration::FromSeconds(1), [this] {  // at midnight
        if (IsListed()) Refresh();
    });
}

void DailyTasksPopup::UpdateDailyTaskPanels(int currentTask) {
    const DailyTask* const task = M::DailyTasksManager()->CurrentDailyTask();
    for (int i = 0; i < std::ssize(dailyTaskPanels); ++i) {
        DailyTaskPanel& panel = *dailyTaskPanels[i];
        if (i < currentTask) {
            panel.SetCompleted();
        } else if (i == currentTask && task) {
            panel.ShowTask(*task, [this, i] { OnAdShownAction(i); });
        } else {
            panel.SetLocked();
        }
    }
}

void DailyTasksPopup::UpdateAllCompletedPanel(int currentTask) {
    const bool isTaken = M::PP()->IsAllCompletedRewardTaken();
    const int count = static_cast<int>(dailyTaskPanels.size());
    allCompletedProgressSlider->SetFraction(static_cast<float>(std::max(currentTask, 0)) / count);
    allCompletedGift->object->SetActive(!isTaken);
    currentTask >= count && !isTaken ? allCompletedGift->Unlock() : allCompletedGift->Lock();
}

// The task may have been finished during the advert, and its gift must not go with it.
void DailyTasksPopup::OnAdShownAction(int position) {
    const auto tasks = M::PP()->GetDailyTasks();
    const DailyTask* const task = M::DailyTasksManager()->CurrentDailyTask();
    if (!tasks || tasks->currentIndex != position || M::PP()->IsDailyTaskChanged() || !task || task->IsCompleted())
        return;
    M::DailyTasksManager()->ChangeDailyTask(position);
    Refresh();
}
