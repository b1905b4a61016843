#include "meta/economy/PaymentPopup.h"

#include "core/C.h"
#include "core/M.h"
#include "data/language/LangManager.h"
#include "engine/data/Class.h"
#include "level/LevelDisplay.h"
#include "presentation/hud/HUD.h"
#include "ui/UIManager.h"
#include "ui/widgets/Button.h"
#include "ui/widgets/Image.h"
#include "ui/widgets/Text.h"

template class Registered<PaymentPopup>;

namespace {

constexpr float MISSED_GOAL_ALPHA = .35f;

void ShowIfAny(Image& image, Asset<Sprite> sprite) {
    image.object->SetActive(sprite != nullptr);
    image.sprite = std::move(sprite);
}

}  // namespace

void PaymentPopup::Describe(Class<PaymentPopup>& table) {
    table.Base<Popup>();
    table.Field<&PaymentPopup::titleText>();
    table.Field<&PaymentPopup::descriptionText>();
    table.Field<&PaymentPopup::infoPanelText>();
    table.Field<&PaymentPopup::confirmButton>();
    table.Field<&PaymentPopup::cancelButton>();
    table.Field<&PaymentPopup::confirmImage>();
    table.Field<&PaymentPopup::cancelImage>();
    table.Field<&PaymentPopup::infoPanelImage>();
    table.Field<&PaymentPopup::goalIcon>();
    table.Field<&PaymentPopup::tick>();
    table.Field<&PaymentPopup::cross>();
    table.Field<&PaymentPopup::infoPanel>();
    table.Field<&PaymentPopup::exchangePanel>();
    table.Field<&PaymentPopup::firstHeader>();
    table.Field<&PaymentPopup::secondHeader>();
    table.Field<&PaymentPopup::firstAmount>();
    table.Field<&PaymentPopup::secondAmount>();
    table.Field<&PaymentPopup::firstCurrencyImage>();
    table.Field<&PaymentPopup::secondCurrencyImage>();
    table.Operation("OnConfirm", &PaymentPopup::OnConfirm);
    table.Operation("OnDecline", &PaymentPopup::OnDecline);
}

void PaymentPopup::Open(std::string title, std::string message, PaymentButtonData cancel,
                        std::optional<PaymentButtonData> confirm, const PaymentInfo& info) {
    infoPanel->SetActive(true);
    exchangePanel->SetActive(false);
    ShowInfo(info);
    Ask(std::move(title), std::move(message), std::move(cancel), std::move(confirm));
    if (HUD* const hud = LevelDisplay::Hud()) hud->ShowWholeScore();  // it stands still beside the sum named here
}

void PaymentPopup::OpenExchangeOperation(std::string title, std::string firstHeaderMessage,
                                         std::string secondHeaderMessage, Asset<Sprite> payCurrencyIcon,
                                         int payCurrencyAmount, PaymentButtonData cancel, PaymentButtonData confirm) {
    infoPanel->SetActive(false);
    exchangePanel->SetActive(true);
    firstHeader->SetKey(std::move(firstHeaderMessage));
    secondHeader->SetKey(std::move(secondHeaderMessage));
    firstCurrencyImage->sprite = std::move(payCurrencyIcon);
    firstAmount->SetText(ToText(payCurrencyAmount));
    for (Object* part : {firstAmount->object->Parent(), secondHeader->object}) part->SetActive(payCurrencyAmount > 0);
    secondCurrencyImage->sprite = M::PurchaseManager()->GetSpriteForCurrency(confirm.priceCurrency);
    secondAmount->SetText(ToText(confirm.price));
    Ask(std::move(title), "", std::move(cancel), std::move(confirm));
}

void PaymentPopup::Ask(std::string title, std::string message, PaymentButtonData cancel,
                       std::optional<PaymentButtonData> confirm) {
    titleText->SetKey(std::move(title));
    descriptionText->object->SetActive(!message.empty());
    descriptionText->SetKey(std::move(message));
    SetPaymentButton(*cancelButton, *cancelImage, cancel);
    if (confirm) SetPaymentButton(*confirmButton, *confirmImage, *confirm);
    confirmButton->object->SetActive(confirm.has_value());
    _declineIsFree = cancel.price == 0;
    _onDecline = std::move(cancel.onClick);
    _onConfirm = confirm ? std::move(confirm->onClick) : nullptr;

    Open();
    SetOnTop();
}

bool PaymentPopup::Escape() {
    if (_declineIsFree) cancelButton->OnClick({});  // no quicker than a click
    return true;
}

void PaymentPopup::SetPaymentButton(Root::Button& button, Image& image, const PaymentButtonData& data) {
    const std::string caption = M::LANG()->Item(data.message);
    button.text->SetKey(data.price > 1 ? Concat(caption, "   ", data.price) : caption);
    ShowIfAny(image, M::PurchaseManager()->GetSpriteForCurrency(data.priceCurrency));
}

void PaymentPopup::ShowInfo(const PaymentInfo& info) {
    infoPanelText->SetText(info.message);
    ShowIfAny(*infoPanelImage, info.sprite);

    Asset<Sprite> goal;
    if (info.goal == PaymentGoal::Critter) goal = M::UI()->GetDifficultyCritterSprite(C::MEDIUM_DIFFICULTY, false);
    if (info.goal == PaymentGoal::Objective) goal = M::UI()->GetDifficultyDiamondSprite(C::MEDIUM_DIFFICULTY, false);
    ShowIfAny(*goalIcon, goal);
    goalIcon->color.a = info.goalCompleted ? 1 : MISSED_GOAL_ALPHA;
    tick->SetActive(info.goalCompleted);
    cross->SetActive(!info.goalCompleted);
}

void PaymentPopup::Answer(std::function<void()>& action) {
    const auto once = std::move(action);
    _onConfirm = _onDecline = nullptr;
    if (!IsListed()) return;
    Return();
    if (once) once();
}
