#include "meta/economy/PurchaseManager.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/InGamePurchasesSheet.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "ui/UIManager.h"
#include "ui/skins/SkinableManager.h"

template class Registered<PurchaseManager>;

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

// Spending saves, so the boosters are added first: one write holds both.
bool PurchaseManager::PurchaseBooster(const std::string& source, const std::string& boosterId, int amount, int price) {
    if (M::PP()->GetPremiumCurrency() < price) {
        DebugManager::Log("buy more gold!");
        return false;
    }
    M::PP()->AddBooster(boosterId, amount);
    M::PP()->SpendPremiumCurrency(price, "Booster", boosterId);
    ItemPurchased.Raise(source, "Booster", boosterId, amount, "PC", price);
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
