#include "ui/popups/ChangeProfilePopup.h"

#include "core/M.h"
#include "data/language/LangManager.h"
#include "data/profile/Slot.h"
#include "engine/data/Class.h"
#include "ui/UIManager.h"
#include "ui/menus/MainMenu.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/NewProfilePopup.h"
#include "ui/widgets/Skinable.h"

template class Registered<ChangeProfilePopup>;

namespace {

// Never through the translator: a player may well be called "level".
std::string LabelOf(int slotIndex) {
    const auto names = M::PP()->GetSlotsNames();
    if (slotIndex < 0 || slotIndex >= std::ssize(names)) return M::LANG()->Item("ui_empty_profile");
    const std::string& name = names[slotIndex];
    return name == PlayerProfile::Slot::BLANK_NAME ? M::LANG()->Item("default_player_name") : name;
}

}  // namespace

void ChangeProfilePopup::Describe(Class<ChangeProfilePopup>& table) {
    table.Base<Popup>();
    table.Field<&ChangeProfilePopup::profilesLayout>();
    table.Field<&ChangeProfilePopup::newProfileButton>();
    table.Field<&ChangeProfilePopup::deleteProfileButton>();
    table.Field<&ChangeProfilePopup::okButton>();
    table.Operation("OnClickResetButton", &ChangeProfilePopup::OnClickResetButton);
}

void ChangeProfilePopup::Open() {
    InitProfileButtons();
    DisplayButtons();
    newProfileButton->interactable = M::PP()->AvailableSlots();
    Popup::Open();
}

void ChangeProfilePopup::DisplayButtons() {
    const int current = M::PP()->GetSelectedSlotIndex();
    for (int index = 0; index < std::ssize(_places); ++index) {
        const auto& [button, checkmark] = _places[index];
        button->interactable = index < M::PP()->GetSlotsCount();
        button->text->SetText(LabelOf(index));
        checkmark->SetActive(index == current);
    }
    OnClickProfile(current);
}

void ChangeProfilePopup::OnClickProfile(int index) {
    using enum Root::ButtonSkinType;
    _selectedProfileIndex = index;
    for (int place = 0; place < std::ssize(_places); ++place) {
        Root::SkinableButton& button = *_places[place].button;
        button.SetSkinType(!button.interactable ? emptyProfile : place == index ? activeProfile : profile);
    }
}

void ChangeProfilePopup::OnClickOkButton() {
    PlayerProfile& profile = *M::PP();
    if (_selectedProfileIndex >= profile.GetSlotsCount() || _selectedProfileIndex == profile.GetSelectedSlotIndex())
        return;
    profile.SelectSlot(_selectedProfileIndex);
    profile.Save();
    M::UI()->mainMenu->UpdateProfile();
    CloseIfListed();
}

void ChangeProfilePopup::OnClickDeleteProfile() {
    Close();
    const std::string message = M::LANG()->ReplaceInTranslation(
        "ui_delete_profile_content", LangManager::MARKER_PROFILE, LabelOf(_selectedProfileIndex));
    M::UI()->confirmationPopup->Open([this] { DeleteAndReopen(_selectedProfileIndex); }, [this] { Open(); },
                                     "ui_delete_profile_header", message, "ui_yes", "ui_no");
}

void ChangeProfilePopup::OnFirstFrame() {
    Popup::OnFirstFrame();
    InitProfileButtons();
    newProfileButton->onClick.Subscribe(this, [] { M::UI()->newProfilePopup->Open(); });  // which closes this one
    deleteProfileButton->onClick.Subscribe(this, &ChangeProfilePopup::OnClickDeleteProfile);
    okButton->onClick.Subscribe(this, &ChangeProfilePopup::OnClickOkButton);
}

void ChangeProfilePopup::InitProfileButtons() {
    for (int index = _places.size(); index < std::ssize(profilesLayout); ++index) {
        Object& place = *profilesLayout[index];
        _places.push_back(
            {place.FindBelow<Root::SkinableButton>(Reach::Everything), place.FindDescendant(CHECKMARK_NAME)});
        _places.back().button->onClick.Subscribe(this, [this, index] { OnClickProfile(index); });
    }
}

// When the only one goes, the profile asks for a new name itself.
void ChangeProfilePopup::DeleteAndReopen(int slotIndex) {
    M::PP()->DeleteSlot(slotIndex);
    M::UI()->mainMenu->UpdateProfile();
    if (!M::UI()->newProfilePopup->IsListed()) Open();
}
