#include "meta/daily/DailyTaskPanel.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/Slider.h"
#include "meta/daily/DailyTask.h"
#include "meta/daily/DailyTaskData.h"
#include "meta/daily/DailyTaskGift.h"
#include "meta/daily/DailyTasksManager.h"
#include "ui/UIManager.h"
#include "ui/skins/SkinableManager.h"
#include "ui/widgets/Skinable.h"

template class Registered<DailyTaskPanel>;

namespace {

Asset<Sprite> IconOf(const DailyTask& task) {
    if (Asset<Sprite> icon = task.GetIcon()) return icon;
    return DailyTasksManager::GetDailyTaskData(task.Id())->icon;
}

}  // namespace

void DailyTaskPanel::Describe(Class<DailyTaskPanel>& table) {
    table.Field<&DailyTaskPanel::dailyTaskIcon>();
    table.Field<&DailyTaskPanel::lockIcon>();
    table.Field<&DailyTaskPanel::descriptionText>();
    table.Field<&DailyTaskPanel::lockedText>();
    table.Field<&DailyTaskPanel::progressText>();
    table.Field<&DailyTaskPanel::progressSlider>();
    table.Field<&DailyTaskPanel::gift>();
    table.Field<&DailyTaskPanel::ADButton>();
    table.Field<&DailyTaskPanel::skinablePanel>();
}

// The popup may have been closed, and a new day begun, by the time that the advert is over.
void DailyTaskPanel::OnFirstFrame() {
    ADButton->onClick.Subscribe(this, [this] {
        M::EM()->OnUserOptToWatchAd(
            [panel = Ref<DailyTaskPanel>(this)] {
                if (panel && panel->_onAdShown) panel->_onAdShown();
            },
            "DailyTaskChange");
    });
}

void DailyTaskPanel::ShowTask(const DailyTask& task, std::function<void()> onAdShown) {
    _onAdShown = std::move(onAdShown);
    LockPanelUI(false, false);
    dailyTaskIcon->sprite = IconOf(task);
    descriptionText->SetKey(Concat(task.Id(), "_desc"));
    const int shown = std::min(task.CurrentProgress(), task.Goal());
    progressText->SetText(Concat(shown, " / ", task.Goal()));
    progressSlider->SetValueSilently(task.Goal() > 0 ? static_cast<float>(shown) / task.Goal() : 1);
    skinablePanel->SetSkinType(Root::PanelSkinType::DailyTaskContentUnlocked);
    if (!task.IsCompleted()) return gift->Lock();
    ADButton->object->SetActive(false);  // a finished task is not given away
    gift->Unlock();
}

void DailyTaskPanel::SetLocked() {
    LockPanelUI(true, false);
    lockedText->SetKey("ui_dailyTask_completePrevious");
    descriptionText->SetKey("ui_dailyTask_locked");
    skinablePanel->SetSkinType(Root::PanelSkinType::DailyTaskContentLocked);
}

void DailyTaskPanel::SetCompleted() {
    LockPanelUI(false, true);
    dailyTaskIcon->sprite = M::UI()->skinableManager->GetImage(Root::ImageSkinType::IconCheckmark);
    descriptionText->SetKey("ui_completed");
}

void DailyTaskPanel::LockPanelUI(bool showLock, bool completed) {
    const bool isOpen = !showLock && !completed;
    progressSlider->object->SetActive(isOpen);
    gift->object->SetActive(isOpen);
    dailyTaskIcon->object->SetActive(!showLock);
    ADButton->object->SetActive(isOpen && !M::PP()->IsDailyTaskChanged());
    lockIcon->object->SetActive(showLock);
    lockedText->object->SetActive(showLock);
}
