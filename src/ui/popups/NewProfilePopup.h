#pragma once

#include <string>

#include "ui/Popup.h"

class TextInput;

// Takes a name, for the blank profile or for a further one. While the profile is blank there is no way back.
class NewProfilePopup : public Popup {
public:
    void Open() override { Open(false); }
    void Open(bool firstProfile);  // after the first profile's name no intro is played
    bool Escape() override;
    void Refresh() override;

    bool IsNameValid(const std::string& name, std::string& validationMessage) const;
    void ForceNameInputFocus();

    Ref<TextInput> nameInput;
    Ref<Button> acceptButton;
    Ref<Button> backButton;  // list it among the close buttons
    Ref<Root::Text> tipText;
    int minCharacters = 3;                                          // not counting spaces
    std::string forbiddenChars = R"([]()<>{}/\!@#$%^&*+=?.,;:~_)";  // at the end of the text, where the player types

    static void Describe(Class<NewProfilePopup>& table);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void OnValueChanged();
    void OnSubmit();
    void GoOnTyping();
    void Accept();
    void OnAcceptTouchEnd();

    bool _editingFirstProfile = false;
};
