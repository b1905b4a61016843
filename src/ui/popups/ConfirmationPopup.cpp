#include "ui/popups/ConfirmationPopup.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "input/SelectableObject.h"
#include "ui/UIManager.h"
#include "ui/components/SoftDim.h"
#include "ui/widgets/Skinable.h"

template class Registered<ConfirmationPopup>;

void ConfirmationPopup::Describe(Class<ConfirmationPopup>& table) {
    table.Base<Popup>();
    table.Field<&ConfirmationPopup::titleText>();
    table.Field<&ConfirmationPopup::descriptionText>();
    table.Field<&ConfirmationPopup::confirmButton>();
    table.Field<&ConfirmationPopup::declineButton>();
    table.Field<&ConfirmationPopup::optionalYesImage>();
    table.Field<&ConfirmationPopup::optionalNoImage>();
    table.Field<&ConfirmationPopup::answersParent>();
    table.Field<&ConfirmationPopup::cloudSaveButtonsParent>();
    table.Field<&ConfirmationPopup::facebookButton>();
    table.Field<&ConfirmationPopup::appleButton>();
    table.Field<&ConfirmationPopup::ownDim>();
}

void ConfirmationPopup::Open(Action onConfirm, Action onDecline, std::string title, std::string message,
                             std::string confirm, std::string cancel, Asset<Sprite> noSprite, Asset<Sprite> yesSprite,
                             Root::ButtonSkinType confirmSkin, Root::ButtonSkinType cancelSkin, bool setOnTop) {
    Prepare(Form::Question, std::move(title), std::move(message));
    _onConfirm = std::move(onConfirm);
    _onDecline = std::move(onDecline);
    confirmButton->text->SetKey(std::move(confirm));
    declineButton->text->SetKey(std::move(cancel));
    SetButtonsSkins(confirmSkin, cancelSkin);
    SetOptionalImage(optionalYesImage, std::move(yesSprite));
    SetOptionalImage(optionalNoImage, std::move(noSprite));
    Present(setOnTop);
}

void ConfirmationPopup::Open(Action onConfirm, std::string title, std::string message, std::string confirm,
                             Asset<Sprite> buttonSprite, bool setOnTop) {
    Prepare(Form::OneButton, std::move(title), std::move(message));
    _onConfirm = std::move(onConfirm);
    confirmButton->text->SetKey(std::move(confirm));
    SetButtonsSkins(_defaultConfirmSkin, _defaultCancelSkin);
    SetOptionalImage(optionalYesImage, std::move(buttonSprite));
    Present(setOnTop);
}

void ConfirmationPopup::Open(std::string title, std::string message) {
    Prepare(Form::Message, std::move(title), std::move(message));
    Present(true);
}

void ConfirmationPopup::OpenWithCloudButtons(Action facebookButtonAction, Action appleButtonAction, std::string title,
                                             std::string message) {
    Prepare(Form::CloudChoice, std::move(title), std::move(message));
    _onFacebookButtonPressed = std::move(facebookButtonAction);
    _onAppleButtonPressed = std::move(appleButtonAction);
    Present(true);
}

void ConfirmationPopup::SetButtonsSkins(Root::ButtonSkinType confirmSkin, Root::ButtonSkinType cancelSkin) {
    confirmButton->SetSkinType(confirmSkin);
    declineButton->SetSkinType(cancelSkin);
}

void ConfirmationPopup::Close() {
    RaisedPopup::Close();
    if (ownDim && !IsListed()) SoftDim::SetShown(*ownDim, false);
}

bool ConfirmationPopup::Escape() {
    for (const Ref<Root::SkinableButton>& answer : {declineButton, confirmButton}) {
        if (!answer->object->IsActiveSelf()) continue;
        answer->OnClick({});  // no quicker than a click
        return true;
    }
    return Popup::Escape();
}

void ConfirmationPopup::Init() {
    Popup::Init();
    _defaultConfirmSkin = confirmButton->skinType;
    _defaultCancelSkin = declineButton->skinType;
}

void ConfirmationPopup::OnFirstFrame() {
    Popup::OnFirstFrame();
    confirmButton->onClick.Subscribe(this, &ConfirmationPopup::OnConfirm);
    declineButton->onClick.Subscribe(this, &ConfirmationPopup::OnDecline);
    if (facebookButton) facebookButton->onClick.Subscribe(this, &ConfirmationPopup::OnFacebookButtonPressed);
    if (appleButton) appleButton->onClick.Subscribe(this, &ConfirmationPopup::OnAppleButtonPressed);
}

// The popup beneath may close first; the shared dim is enough then.
void ConfirmationPopup::OnFrame() {
    if (ownDim && IsListed() && !CoversRaisedPopup()) SoftDim::SetShown(*ownDim, false);
}

void ConfirmationPopup::Prepare(Form form, std::string title, std::string message) {
    _onConfirm = _onDecline = _onFacebookButtonPressed = _onAppleButtonPressed = nullptr;
    startSlot = nullptr;
    titleText->SetKey(std::move(title));
    descriptionText->SetKey(std::move(message));

    const bool hasAnswer = form == Form::Question || form == Form::OneButton;
    confirmButton->object->SetActive(hasAnswer);
    declineButton->object->SetActive(form == Form::Question);
    confirmButton->interactable = declineButton->interactable = form != Form::CloudChoice;
    if (answersParent) answersParent->SetActive(hasAnswer);
    if (returnButton) returnButton->object->SetActive(!hasAnswer);
    if (cloudSaveButtonsParent) cloudSaveButtonsParent->SetActive(form == Form::CloudChoice);
}

void ConfirmationPopup::BeginAtYes() { BeginAt(confirmButton->object->Get<SelectableObject>()); }

void ConfirmationPopup::Present(bool onTop) {
    Open();
    if (onTop) SetOnTop();
    if (ownDim) SoftDim::SetShown(*ownDim, onTop && CoversRaisedPopup());
}

void ConfirmationPopup::Answer(Action& action) {
    if (const Action once = std::exchange(action, {})) once();
}

bool ConfirmationPopup::CoversRaisedPopup() const {
    return std::ranges::any_of(M::UI()->openPopups, [this](const Popup* open) {
        return open && open != this && open->object->Parent() != M::UI()->popupDim->Parent();
    });
}

// The button's layout keeps caption and image centred as a pair.
void ConfirmationPopup::SetOptionalImage(Image* image, Asset<Sprite> sprite) {
    if (!image) return;
    image->object->SetActive(sprite != nullptr);
    image->sprite = std::move(sprite);
}
