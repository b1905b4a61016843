#pragma once

#include <optional>
#include <vector>

#include "data/sheets/main/InGamePurchasesSheet.h"
#include "meta/economy/PurchaseManager.h"

// An offer of the shop, from its row of the InGamePurchases worksheet.
struct BundleData : InGamePurchasesSheetData {
    explicit BundleData(const InGamePurchasesSheetData& row);

    bool IsForMoney() const { return currencyCode == PurchaseManager::REAL_CURRENCY_CODE; }

    OrderedMap<std::string, int> amounts;  // the content
    std::optional<float> cost;             // the price; none, to sell nothing, when it or the content is unreadable
    int rank = 0;                          // the priority; 0: none
};

// What the shop sells now, and what stands on each of its pages.
class ShopOffers {
public:
    ShopOffers();

    // A page goes from left to right in columns of one kit, or of up to two other tiles. No bundle stands for the tile
    // that leads to all offers.
    using Column = std::vector<const BundleData*>;
    using Page = std::vector<Column>;

    Page Currencies(bool all) const;              // with the kits; not all: the ones with a priority, and a few others
    Page Boosters() const;                        // that the player can use
    Page ForWhoLacks(int premiumCurrency) const;  // what would help, and the best value

    std::vector<BundleData> currencyBundles, kitBundles, boosterBundles;  // in the sheet's order

private:
    static bool CanShowBoosterContent(std::string_view boosterId);
    static bool CanShowKit(const BundleData& kit);
    std::vector<const BundleData*> PriorityKits() const;
};
