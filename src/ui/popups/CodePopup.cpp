#include "ui/popups/CodePopup.h"

#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/TextInput.h"
#include "ui/widgets/Text.h"

template class Registered<CodePopup>;

void CodePopup::Describe(Class<CodePopup>& table) {
    table.Base<Popup>();
    table.Field<&CodePopup::headerText>();
    table.Field<&CodePopup::messageText>();
    table.Field<&CodePopup::inputField>();
    table.Field<&CodePopup::confirmButton>();
    table.Field<&CodePopup::cancelButton>();
}

void CodePopup::Open(std::string translatedHeader, std::string translatedMessage, std::string code,
                     std::function<void()> onSuccessfulConfirm, std::function<void()> onCancel) {
    Open();
    headerText->SetText(std::move(translatedHeader));
    messageText->SetText(std::move(translatedMessage));
    inputField->SetText("");
    _code = std::move(code);
    _onSuccessfulConfirm = std::move(onSuccessfulConfirm);
    cancelButton->onClick.Unsubscribe(_onCancel);
    if (onCancel) _onCancel = cancelButton->onClick.Subscribe(this, std::move(onCancel));
}

void CodePopup::OnConfirmButtonClick() {
    if (inputField->GetText() != _code) return;
    if (const auto action = _onSuccessfulConfirm) action();
    Close();
}

void CodePopup::Init() {
    Popup::Init();
    confirmButton->onClick.Subscribe(this, &CodePopup::OnConfirmButtonClick);
}
