#pragma once

#include "ui/Popup.h"

namespace Root {
class SkinableButton;
}

// Lists the profiles. The current one has a tick; the one that "OK" would select and "Delete" delete is highlighted.
class ChangeProfilePopup : public Popup {
public:
    static constexpr auto CHECKMARK_NAME = "Checkmark";

    void Open() override;
    void DisplayButtons();

    void OnClickProfile(int index);
    void OnClickOkButton();
    void OnClickDeleteProfile();          // asks first
    void DeleteAndReopen(int slotIndex);  // whoever is playing stays selected, unless it is they who go
    void OnClickResetButton() { Close(); }

    std::vector<Ref<Object>> profilesLayout;  // a place for each slot, with a skinnable button and a checkmark in it
    Ref<Button> newProfileButton, deleteProfileButton;
    Ref<Button> okButton;  // list it among the close buttons

    static void Describe(Class<ChangeProfilePopup>& table);

protected:
    void OnFirstFrame() override;

private:
    struct Place {
        Ref<Root::SkinableButton> button;
        Ref<Object> checkmark;
    };

    void InitProfileButtons();

    std::vector<Place> _places;
    int _selectedProfileIndex = -1;  // the highlighted one
};
