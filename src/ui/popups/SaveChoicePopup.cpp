#include "ui/popups/SaveChoicePopup.h"

#include "data/profile/Slot.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "ui/popups/SaveInfoPanel.h"

template class Registered<SaveChoicePopup>;

namespace {

void ShowSave(SaveInfoPanel& panel, const PlayerProfile::Slot& save) {
    panel.Set(save.currentLevel.empty() ? 0 : PlayerProfile::GetLevelNumber(save.currentLevel), save.coins, save.gold);
}

// By value, as the action may open the popup again.
void Run(std::function<void()> action) {
    if (action) action();
}

}  // namespace

void SaveChoicePopup::Describe(Class<SaveChoicePopup>& table) {
    table.Base<Popup>();
    table.Field<&SaveChoicePopup::deviceSaveInfoPanel>();
    table.Field<&SaveChoicePopup::cloudSaveInfoPanel>();
    table.Field<&SaveChoicePopup::deviceButton>();
    table.Field<&SaveChoicePopup::cloudButton>();
}

void SaveChoicePopup::Open(const PlayerProfile::Slot& deviceSaveData, const PlayerProfile::Slot& cloudSaveData,
                           std::function<void()> onDeviceChosen, std::function<void()> onCloudChosen) {
    Open();
    _onDeviceChosen = std::move(onDeviceChosen);
    _onCloudChosen = std::move(onCloudChosen);
    ShowSave(*deviceSaveInfoPanel, deviceSaveData);
    ShowSave(*cloudSaveInfoPanel, cloudSaveData);
}

void SaveChoicePopup::Init() {
    Popup::Init();
    deviceSaveInfoPanel->Init();
    cloudSaveInfoPanel->Init();
}

void SaveChoicePopup::OnFirstFrame() {
    Popup::OnFirstFrame();
    deviceButton->onClick.Subscribe(this, [this] { Run(_onDeviceChosen); });
    cloudButton->onClick.Subscribe(this, [this] { Run(_onCloudChosen); });
}
