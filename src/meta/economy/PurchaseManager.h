#pragma once

#include "data/OrderedMap.h"
#include "engine/base/Event.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Sprite;
struct BundleData;
struct PlayerReward;

// The one place where things are bought. What is bought and its price are stored as one, so that neither is had without
// the other.
class PurchaseManager : public Component {
public:
    enum class PriceCurrency { None, Hearts, Premium, Virtual };

    // In the worksheets and in `ItemPurchased`. Coins are also written "VC".
    static constexpr auto COMMON_CURRENCY_CODE = "CC", PREMIUM_CURRENCY_CODE = "PC", REAL_CURRENCY_CODE = "RC";
    static std::string GetHumanReadableNameFromCurrencyCode(std::string_view currencyCode);

    Asset<Sprite> GetSpriteForCurrency(PriceCurrency currency) const;
    Asset<Sprite> GetBrokenHeartSprite() const;               // the price of a life
    int GetPriceToKeepPlaying(int alreadyBoughtCount) const;  // rises with every purchase in a level

    using Grant = std::function<void()>;  // hands over what was bought

    // For diamonds. False, and nothing changes, when the player has too few; the last then also opens the shop.
    bool PurchaseBooster(const std::string& source, const std::string& boosterId, int amount, int price);
    bool PurchaseLives(const std::string& source, int amount, int price);
    bool PurchaseCollectible(const std::string& source, const std::string& id, int price, const Grant& grant);

    // For real money, which is the business of whoever hears `ItemPurchased`: the goods are granted at once.
    std::vector<PlayerReward> PurchaseKit(const std::string& source, const BundleData& kit);
    std::vector<PlayerReward> PurchaseCurrency(const std::string& source, const BundleData& bundle);

    // For coins. Who has too few is offered to pay the rest in diamonds, so it may be granted later, or never.
    void PurchaseUpgrade(const std::string& source, const std::string& levelId, int price, Grant grant);

    // The shop's page of currencies, for a purchase that lacks diamonds.
    void OnNotEnoughPremiumCurrency();

    // For a store or analytics service to listen to: source, kind, id, amount, currency code and price; and what was
    // lacking, coins with the diamonds that were asked for in their place.
    Event<std::string, std::string, std::string, int, std::string, float> ItemPurchased;
    Event<int> NotEnoughVirtualCurrency;
    Event<> NotEnoughPremiumCurrency;

    int premiumToVirtualExchangeRate = 15;                    // the coins that a diamond stands for
    int GetPremiumToVirtualExchange(int virtualCount) const;  // the diamonds for so many coins

    // "CC_100" gives 100 under "CC". An entry without an amount is reported and left out.
    static OrderedMap<std::string, int> DecodeContentToString(const std::vector<std::string>& entries);

    static void Describe(Class<PurchaseManager>& table);

private:
    struct Purchase {
        std::string source, kind, id;
        std::string target;  // as the balance's events name it
        int amount = 0, price = 0;
    };

    std::vector<PlayerReward> HandOver(const std::string& source, const char* kind, const BundleData& goods);
    bool PayInDiamonds(const Purchase& purchase, const Grant& grant);
    void OnNotEnoughVirtualCurrency(int price, const std::string& target, Grant grant);
    void Exchange(int diamonds, const std::string& target, const Grant& grant);
};
