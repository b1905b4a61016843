#pragma once

#include <string>

#include "ui/Popup.h"

class BoosterObject;
struct BoosterData;

// Lets the player choose a booster for the running level, among those that are unlocked and owned.
class BoostersPopup : public Popup {
public:
    using Confirm = std::function<void(const std::string& boosterId)>;

    using Popup::Open;
    void Open(std::string_view levelType, Confirm onConfirm, std::string okTextKey);
    void Refresh() override;

    Ref<Root::Text> okText, boosterName, boosterDescription;
    Ref<Button> confirmButton;
    Ref<Object> boosterIconTemplate, boostersLayout;

    static void Describe(Class<BoostersPopup>& table);

private:
    void AddButton(const BoosterData& booster);
    void Select(const BoosterData* booster);
    void OnConfirm();

    Confirm _onConfirm;
    std::vector<Ref<BoosterObject>> _boosterButtons;
    const BoosterData* _selected = nullptr;
};
