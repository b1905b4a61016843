#pragma once

#include <string>

#include "ui/Popup.h"

class BoosterChoice;

// Lets the player choose a booster for the running level.
class BoostersPopup : public Popup {
public:
    using Confirm = std::function<void(const std::string& boosterId)>;

    using Popup::Open;
    void Open(std::string_view levelType, Confirm onConfirm, std::string okTextKey);
    void Refresh() override;

    Ref<Root::Text> okText;
    Ref<Button> confirmButton;
    Ref<BoosterChoice> choice;

    static void Describe(Class<BoostersPopup>& table);

protected:
    void OnCreated() override;

private:
    void OnConfirm();

    Confirm _onConfirm;
};
