#pragma once

#include "data/profile/PlayerProfile.h"
#include "ui/Popup.h"

class SaveInfoPanel;

// The choice between the device's save and the cloud's, for a publisher that has a cloud.
class SaveChoicePopup : public Popup {
public:
    using Popup::Open;
    void Open(const PlayerProfile::Slot& deviceSaveData, const PlayerProfile::Slot& cloudSaveData,
              std::function<void()> onDeviceChosen, std::function<void()> onCloudChosen);
    void Init() override;

    Ref<SaveInfoPanel> deviceSaveInfoPanel, cloudSaveInfoPanel;
    Ref<Button> deviceButton, cloudButton;  // list both among the close buttons

    static void Describe(Class<SaveChoicePopup>& table);

protected:
    void OnFirstFrame() override;

private:
    std::function<void()> _onDeviceChosen, _onCloudChosen;
};
