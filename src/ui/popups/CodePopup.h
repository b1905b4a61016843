#pragma once

#include <string>

#include "engine/base/Event.h"
#include "ui/Popup.h"

class TextInput;

// Asks the player to type a code, exactly.
class CodePopup : public Popup {
public:
    using Popup::Open;
    void Open(std::string translatedHeader, std::string translatedMessage, std::string code,
              std::function<void()> onSuccessfulConfirm, std::function<void()> onCancel);
    void OnConfirmButtonClick();

    void Init() override;

    Ref<Root::Text> headerText, messageText;
    Ref<TextInput> inputField;
    Ref<Button> confirmButton;
    Ref<Button> cancelButton;  // list it among the close buttons

    static void Describe(Class<CodePopup>& table);

private:
    std::string _code;
    std::function<void()> _onSuccessfulConfirm;
    Subscription _onCancel = Subscription::None;
};
