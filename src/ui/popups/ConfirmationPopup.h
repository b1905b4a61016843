#pragma once

#include <functional>
#include <string>

#include "engine/resources/Resources.h"
#include "ui/RaisedPopup.h"
#include "ui/skins/SkinTypes.h"

class Image;
class Sprite;
namespace Root {
class SkinableButton;
}

// The game's one message box. Texts are translation keys, or are shown as they stand.
// A press closes it first and answers second, so an action may ask the next question; each action runs at most once.
class ConfirmationPopup : public RaisedPopup {
public:
    using Action = std::function<void()>;
    using RaisedPopup::Close;
    using RaisedPopup::Open;

    // A question. The sprites stand after the captions: the price of an answer.
    void Open(Action onConfirm, Action onDecline, std::string title, std::string message, std::string confirm,
              std::string cancel, Asset<Sprite> noSprite = {}, Asset<Sprite> yesSprite = {},
              Root::ButtonSkinType confirmSkin = Root::ButtonSkinType::confirmation,
              Root::ButtonSkinType cancelSkin = Root::ButtonSkinType::cancel, bool setOnTop = true);
    void BeginAtYes();  // after it, where it comes by itself and "no" gives something up

    // A message with one button.
    void Open(Action onConfirm, std::string title, std::string message, std::string confirm,
              Asset<Sprite> buttonSprite = {}, bool setOnTop = true);

    // These two have the return button, and are always on top.
    void Open(std::string title, std::string message);
    void OpenWithCloudButtons(Action facebookButtonAction, Action appleButtonAction, std::string title,
                              std::string message);

    void OnConfirm() { Answer(_onConfirm); }
    void OnDecline() { Answer(_onDecline); }
    void OnFacebookButtonPressed() { Answer(_onFacebookButtonPressed); }
    void OnAppleButtonPressed() { Answer(_onAppleButtonPressed); }
    void SetButtonsSkins(Root::ButtonSkinType confirmSkin, Root::ButtonSkinType cancelSkin);

    void Init() override;
    void Close() override;
    bool Escape() override;  // declines when it can, else confirms, else closes

    Ref<Root::Text> titleText, descriptionText;
    Ref<Root::SkinableButton> confirmButton, declineButton;  // list both among the close buttons
    Ref<Image> optionalYesImage, optionalNoImage;
    Ref<Object> answersParent;  // hidden when there is no answer to give; may be none, like all that follow
    Ref<Object> cloudSaveButtonsParent;
    Ref<Button> facebookButton, appleButton;
    Ref<Object> ownDim;  // for when it covers another raised popup, which the shared dim does not reach

    static void Describe(Class<ConfirmationPopup>& table);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    enum class Form { Question, OneButton, Message, CloudChoice };

    void Prepare(Form form, std::string title, std::string message);
    void Present(bool onTop);
    void Answer(Action& action);
    bool CoversRaisedPopup() const;
    static void SetOptionalImage(Image* image, Asset<Sprite> sprite);

    Action _onConfirm, _onDecline, _onFacebookButtonPressed, _onAppleButtonPressed;
    Root::ButtonSkinType _defaultConfirmSkin{}, _defaultCancelSkin{};
};
