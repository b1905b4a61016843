/*
 * Sorts the rows of the purchases sheet into currencies, kits and boosters, and lays them out as
 * pages of columns. The constructor copies each row into a BundleData, which checks its price and
 * content; the page methods then pick and stack bundles without changing them. Pages hold pointers
 * into the three lists, so they are valid only as long as the ShopOffers lives and its lists stay
 * as they are.
 */
#include "meta/shop/ShopOffers.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/records/BoosterData.h"
#include "level/BoosterManager.h"
#include "level/LevelManager.h"
#include "meta/economy/PurchaseManager.h"
#include "meta/economy/RewardManager.h"

namespace {

constexpr int REDUCED_VIEW_KITS = 2, REDUCED_VIEW_CURRENCIES = 3, TILES_IN_COLUMN = 2;
constexpr auto TAG_BEST_VALUE = "best_value";

// Ties a row's type to the list that takes it, by a pointer to member, so that a new kind of
// bundle needs just a list and an entry in SHELVES.
struct Shelf {
    const char* type;
    std::vector<BundleData> ShopOffers::*bundles;
};
constexpr Shelf SHELVES[] = {
    {"currency", &ShopOffers::currencyBundles},
    {"kit", &ShopOffers::kitBundles},
    {"booster", &ShopOffers::boosterBundles},
};

// An even index opens a new column, so index 0 never lands in a column of kits before it. Indices
// 0, 1, 2 give the columns {0, 1} and {2}. Indices have to come in order from 0, or back() is the
// wrong column.
void Stack(ShopOffers::Page& page, const BundleData& bundle, size_t index) {
    if (index % TILES_IN_COLUMN == 0) page.emplace_back();
    page.back().push_back(&bundle);
}

}  // namespace

BundleData::BundleData(const InGamePurchasesSheetData& row)
    : InGamePurchasesSheetData(row),
      amounts(PurchaseManager::DecodeContentToString(row.content)),
      cost(ParseFloat(row.price)),
      rank(ParseInt(row.priority).value_or(0)) {
    // Money may have a fraction, other currencies may not: 4.99 stands for money, but 2.5 of
    // another currency is refused, as is a price below 0.
    if (cost && (*cost < 0 || (!IsForMoney() && *cost != std::floor(*cost)))) cost.reset();
    if (!cost) DebugManager::LogError(Concat("Couldnt parse price of bundle ", id, ". Price: ", row.price));

    // Content counts as readable when it is not empty and each entry yields a sprite. Otherwise
    // the bundle stays in its list, but without a cost.
    if (!content.empty() && RewardManager::DecodeContentToSprite(content).size() == content.size()) return;
    DebugManager::LogError(Concat("Couldnt read content of bundle ", id, ". Content: ", Join(content, " ")));
    cost.reset();
}

ShopOffers::ShopOffers() {
    const auto& sheet = M::MM()->inGamePurchasesSheet;
    if (!sheet) return;
    // Rows of a type that is not in SHELVES are left out.
    for (const auto& [id, row] : sheet->rows)
        for (const Shelf& shelf : SHELVES)
            if (row.type == shelf.type) (this->*shelf.bundles).emplace_back(row);
}

// In the reduced view the kits with a priority come first, however many they are, and others fill
// up to two. One such kit is joined by one other; three stand alone. The full view takes the kits
// in the sheet's order.
ShopOffers::Page ShopOffers::Currencies(bool all) const {
    Page page;
    const std::vector<const BundleData*> first = all ? Column{} : PriorityKits();
    for (const BundleData* kit : first) page.push_back({kit});
    for (const BundleData& kit : kitBundles) {
        if (!all && page.size() >= REDUCED_VIEW_KITS) break;
        // Kits are compared by address, which keeps one with a priority from being shown twice.
        if (CanShowKit(kit) && !std::ranges::count(first, &kit)) page.push_back({&kit});
    }
    for (size_t i = 0; i < currencyBundles.size(); ++i) {
        // The fourth currency gives way to the tile that leads to all offers. Three tiles make the
        // columns {0, 1} and {2}, so that tile fills the second one. With three currencies or
        // fewer the loop ends before this.
        if (!all && i >= REDUCED_VIEW_CURRENCIES) {
            page.back().push_back(nullptr);
            break;
        }
        Stack(page, currencyBundles[i], i);
    }
    return page;
}

ShopOffers::Page ShopOffers::Boosters() const {
    Page page;
    size_t count = 0;
    for (const BundleData& bundle : boosterBundles) {
        const auto canShow = [](const auto& entry) { return CanShowBoosterContent(entry.first); };
        // The count rises only for bundles that are shown, so a hidden one leaves no gap in the
        // columns.
        if (std::ranges::all_of(bundle.amounts, canShow)) Stack(page, bundle, count++);
    }
    return page;
}

// Takes the first bundle in the sheet's order that brings more than the given amount: for 100, one
// with 100 does not count. The best value is looked for from there on, or in the whole list when
// no bundle is big enough.
ShopOffers::Page ShopOffers::ForWhoLacks(int premiumCurrency) const {
    Page page;
    auto helps = std::ranges::find_if(currencyBundles, [=](const BundleData& bundle) {
        return bundle.amounts.Get(PurchaseManager::PREMIUM_CURRENCY_CODE, 0) > premiumCurrency;
    });
    if (helps == currencyBundles.end()) {
        helps = currencyBundles.begin();
    } else {
        page.push_back({&*helps});
    }
    const auto best = std::find_if(helps, currencyBundles.end(),
                                   [](const BundleData& bundle) { return bundle.tag == TAG_BEST_VALUE; });
    if (best != currencyBundles.end()) page.push_back({&*best});
    page.push_back({nullptr});
    return page;
}

// In a level only those for levels of its kind.
bool ShopOffers::CanShowBoosterContent(std::string_view boosterId) {
    const BoosterData* const booster = BoosterManager::GetBoosterData(boosterId);
    if (!booster || !BoosterManager::IsUnlocked(*booster)) return false;
    return M::MM()->GetContentType() != ContentType::GamePlay ||
           booster->levelType == PlayerProfile::GetLevelType(M::LM()->levelId);
}

bool ShopOffers::CanShowKit(const BundleData& kit) {
    // Entries that are no boosters, such as currencies, do not stand in the way of a kit.
    return std::ranges::all_of(kit.amounts, [](const auto& entry) {
        return !BoosterManager::GetBoosterData(entry.first) || CanShowBoosterContent(entry.first);
    });
}

std::vector<const BundleData*> ShopOffers::PriorityKits() const {
    std::vector<const BundleData*> kits;
    for (const BundleData& kit : kitBundles)
        if (kit.rank > 0 && CanShowKit(kit)) kits.push_back(&kit);
    // Rank 1 comes before rank 2, and equal ranks keep the sheet's order because the sort is
    // stable.
    std::ranges::stable_sort(kits, {}, &BundleData::rank);
    return kits;
}
