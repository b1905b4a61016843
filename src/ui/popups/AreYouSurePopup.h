#pragma once

#include "ui/Popup.h"

// Asks before one profile is deleted or all are. The hub holds none: the list of profiles asks its own question.
class AreYouSurePopup : public Popup {
public:
    enum class InfoType { Single, All };

    using Popup::Open;
    void Open(InfoType type, int slotIndex);
    void OnClickYes();
    void OnClickNo();

    Ref<Root::Text> titleLabel, profileLabel;
    Ref<Button> yesButton, noButton;  // list both among the close buttons

    static void Describe(Class<AreYouSurePopup>& table);

protected:
    void OnFirstFrame() override;

private:
    InfoType _type = InfoType::Single;
    int _slotIndex = 0;
};
