#include "meta/economy/PurchaseManager.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "meta/economy/PaymentPopup.h"
#include "meta/economy/RewardManager.h"
#include "meta/shop/PurchasePopup.h"
#include "meta/shop/ShopOffers.h"
#include "meta/shop/ShopPopup.h"
#include "ui/UIManager.h"
#include "ui/skins/SkinableManager.h"

template class Registered<PurchaseManager>;

void PurchaseManager::Describe(Class<PurchaseManager>& table) {
    table.Field<&PurchaseManager::premiumToVirtualExchangeRate>();
}

Asset<Sprite> PurchaseManager::GetSpriteForCurrency(PriceCurrency currency) const {
    if (currency == PriceCurrency::None) return nullptr;
    if (currency == PriceCurrency::Hearts) return GetBrokenHeartSprite();
    const auto name =
        currency == PriceCurrency::Premium ? C::PREMIUM_CURRENCY_IMAGE_NAME : C::VIRTUAL_CURRENCY_IMAGE_NAME;
    return Resources::Load<Sprite>(Concat(C::CURRENCY_IMAGE_PATH, '/', name));
}

Asset<Sprite> PurchaseManager::GetBrokenHeartSprite() const {
    return M::UI()->skinableManager->GetImage(Root::ImageSkinType::F2PBrokenHeart);
}

int PurchaseManager::GetPriceToKeepPlaying(int alreadyBoughtCount) const {
    constexpr float RISE = 1.2f, HIGHEST = 1e9f;
    float price = M::MM()->inGamePurchasesSheet->LoadPriceToKeepPlaying();
    for (int i = 0; i < alreadyBoughtCount; ++i) price = std::min(price * RISE, HIGHEST);
    return static_cast<int>(std::nearbyint(price));
}

bool PurchaseManager::PurchaseBooster(const std::string& source, const std::string& boosterId, int amount, int price) {
    return PayInDiamonds({source, "Booster", boosterId, boosterId, amount, price},
                         [&] { M::PP()->AddBooster(boosterId, amount); });
}

bool PurchaseManager::PurchaseLives(const std::string& source, int amount, int price) {
    return PayInDiamonds({source, "Lives", "Lives", ToText(amount), amount, price}, [=] { M::PP()->AddLifes(amount); });
}

bool PurchaseManager::PurchaseCollectible(const std::string& source, const std::string& id, int price,
                                          const Grant& grant) {
    if (PayInDiamonds({source, "Collectible", id, id, 1, price}, grant)) return true;
    OnNotEnoughPremiumCurrency();
    return false;
}

std::vector<PlayerReward> PurchaseManager::PurchaseKit(const std::string& source, const BundleData& kit) {
    return HandOver(source, "Kit", kit);
}

std::vector<PlayerReward> PurchaseManager::PurchaseCurrency(const std::string& source, const BundleData& bundle) {
    return HandOver(source, "Bundle", bundle);
}

std::vector<PlayerReward> PurchaseManager::HandOver(const std::string& source, const char* kind,
                                                    const BundleData& goods) {
    const auto shelf = goods.type == "kit" ? "KitBundle_" : "CurrencyBundle_";
    std::vector<PlayerReward> given = RewardManager::GrantContent(goods.content, source, Concat(shelf, goods.id));
    ItemPurchased.Raise(source, kind, goods.id, 1, goods.currencyCode, *goods.cost);
    return given;
}

void PurchaseManager::PurchaseUpgrade(const std::string& source, const std::string& levelId, int price, Grant grant) {
    if (M::PP()->GetVirtualCurrency() < price) return OnNotEnoughVirtualCurrency(price, levelId, std::move(grant));
    M::PP()->SaveAsOne([&] {
        M::PP()->SpendVirtualCurrency(price, "Upgrade", levelId);
        grant();
    });
    ItemPurchased.Raise(source, "Upgrade", levelId, 1, "VC", price);
}

int PurchaseManager::GetPremiumToVirtualExchange(int virtualCount) const {
    return static_cast<int>(std::ceil(static_cast<float>(virtualCount) / premiumToVirtualExchangeRate));
}

std::string PurchaseManager::GetHumanReadableNameFromCurrencyCode(std::string_view currencyCode) {
    if (currencyCode == COMMON_CURRENCY_CODE) return "Common currency";
    if (currencyCode == PREMIUM_CURRENCY_CODE) return "Premium currency";
    if (currencyCode == REAL_CURRENCY_CODE) return "Real currency";
    return std::string(currencyCode);
}

// The coins that the player has, and diamonds for the rest.
void PurchaseManager::OnNotEnoughVirtualCurrency(int price, const std::string& target, Grant grant) {
    const int coins = M::PP()->GetVirtualCurrency();
    const int diamonds = GetPremiumToVirtualExchange(price - coins);
    M::UI()->PurchasePopup->CloseIfListed();
    NotEnoughVirtualCurrency.Raise(diamonds);

    const auto exchange = [this, diamonds, target, grant = std::move(grant)] { Exchange(diamonds, target, grant); };
    M::UI()->paymentPopup->OpenExchangeOperation(
        "ui_notEnoughVirtualCurrencyHeader", "ui_spend", "ui_and", GetSpriteForCurrency(PriceCurrency::Virtual), coins,
        {.message = "ui_close"}, {"ui_spend", exchange, diamonds, PriceCurrency::Premium});
}

void PurchaseManager::Exchange(int diamonds, const std::string& target, const Grant& grant) {
    PlayerProfile& profile = *M::PP();
    if (profile.GetPremiumCurrency() < diamonds) return OnNotEnoughPremiumCurrency();
    profile.SaveAsOne([&] {
        profile.SpendVirtualCurrency(profile.GetVirtualCurrency(), "Exchange", target);
        profile.SpendPremiumCurrency(diamonds, "Exchange", target);
        grant();
    });
}

void PurchaseManager::OnNotEnoughPremiumCurrency() {
    NotEnoughPremiumCurrency.Raise();
    M::UI()->shopPopup->OpenMainShopCurrency();
}

bool PurchaseManager::PayInDiamonds(const Purchase& purchase, const Grant& grant) {
    if (M::PP()->GetPremiumCurrency() < purchase.price) {
        DebugManager::Log("buy more gold!");
        return false;
    }
    M::PP()->SaveAsOne([&] {
        M::PP()->SpendPremiumCurrency(purchase.price, purchase.kind, purchase.target);
        grant();
    });
    ItemPurchased.Raise(purchase.source, purchase.kind, purchase.id, purchase.amount, PREMIUM_CURRENCY_CODE,
                        purchase.price);
    return true;
}

OrderedMap<std::string, int> PurchaseManager::DecodeContentToString(const std::vector<std::string>& entries) {
    OrderedMap<std::string, int> amounts;
    for (const std::string& entry : entries) {
        const auto parts = Split(entry, '_');
        if (const auto amount = parts.size() > 1 ? ParseInt(parts[1]) : std::nullopt) {
            amounts.Set(parts[0], *amount);
        } else {
            DebugManager::PromptError(Concat("Reward content without an amount: ", Quoted(entry)));
        }
    }
    return amounts;
}
