#pragma once

#include <optional>

#include "meta/economy/PurchaseManager.h"
#include "ui/Popup.h"

class Image;
namespace Root {
class Button;
}

enum class PaymentGoal { None, Critter, Objective };

// An answer, and what it costs. A price of 1 shows as the currency's picture alone.
struct PaymentButtonData {
    std::string message;
    std::function<void()> onClick;
    int price = 0;
    PurchaseManager::PriceCurrency priceCurrency = PurchaseManager::PriceCurrency::None;
};

// How far the player has come.
struct PaymentInfo {
    std::string message;
    Asset<Sprite> sprite;
    PaymentGoal goal = PaymentGoal::None;
    bool goalCompleted = false;
};

// Asks the player to pay for something. Texts are translation keys, and an action runs at most once.
class PaymentPopup : public Popup {
public:
    using Popup::Open;

    // Over a running level, which the player has not asked to leave.
    void Open(std::string title, std::string message, PaymentButtonData cancel,
              std::optional<PaymentButtonData> confirm, const PaymentInfo& info);

    // Two currencies for one thing: the first amount, and the price of the confirm button.
    void OpenExchangeOperation(std::string title, std::string firstHeader, std::string secondHeader,
                               Asset<Sprite> payCurrencyIcon, int payCurrencyAmount, PaymentButtonData cancel,
                               PaymentButtonData confirm);

    void OnConfirm() { Answer(_onConfirm); }
    void OnDecline() { Answer(_onDecline); }
    bool Escape() override;  // declines, unless that has a price too

    Ref<Root::Text> titleText, descriptionText, infoPanelText;
    Ref<Root::Button> confirmButton, cancelButton;
    Ref<Image> confirmImage, cancelImage, infoPanelImage;
    Ref<Image> goalIcon;  // the critter or the crown, with the two marks below it
    Ref<Object> tick, cross;
    Ref<Object> infoPanel, exchangePanel;  // one of them shows
    Ref<Root::Text> firstHeader, secondHeader, firstAmount, secondAmount;
    Ref<Image> firstCurrencyImage, secondCurrencyImage;

    static void Describe(Class<PaymentPopup>& table);

private:
    void Ask(std::string title, std::string message, PaymentButtonData cancel,
             std::optional<PaymentButtonData> confirm);
    static void SetPaymentButton(Root::Button& button, Image& image, const PaymentButtonData& data);
    void ShowInfo(const PaymentInfo& info);
    void Answer(std::function<void()>& action);

    std::function<void()> _onConfirm, _onDecline;
    bool _declineIsFree = false;
};
