#include "ui/popups/AreYouSurePopup.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "ui/UIManager.h"
#include "ui/menus/MainMenu.h"
#include "ui/popups/ChangeProfilePopup.h"
#include "ui/widgets/Text.h"

template class Registered<AreYouSurePopup>;

void AreYouSurePopup::Describe(Class<AreYouSurePopup>& table) {
    table.Base<Popup>();
    table.Field<&AreYouSurePopup::titleLabel>();
    table.Field<&AreYouSurePopup::profileLabel>();
    table.Field<&AreYouSurePopup::yesButton>();
    table.Field<&AreYouSurePopup::noButton>();
}

void AreYouSurePopup::Open(InfoType type, int slotIndex) {
    _type = type;
    _slotIndex = slotIndex;
    const bool single = type == InfoType::Single;
    titleLabel->SetKey(single ? "ui_sure_delete_profile" : "ui_sure_reset_profiles");
    titleLabel->align = single ? TextAlignment::Top : TextAlignment::Center;
    profileLabel->object->SetActive(single);
    if (single) profileLabel->SetText(M::PP()->GetSlotsNames().at(slotIndex));
    Open();
}

void AreYouSurePopup::OnClickYes() {
    if (_type == InfoType::Single) return M::UI()->changeProfilePopup->DeleteAndReopen(_slotIndex);
    M::PP()->ResetAll();
    M::UI()->mainMenu->UpdateProfile();
    M::UI()->changeProfilePopup->Open();
}

void AreYouSurePopup::OnClickNo() { M::UI()->changeProfilePopup->Open(); }

void AreYouSurePopup::OnFirstFrame() {
    Popup::OnFirstFrame();
    yesButton->onClick.Subscribe(this, &AreYouSurePopup::OnClickYes);
    noButton->onClick.Subscribe(this, &AreYouSurePopup::OnClickNo);
}
