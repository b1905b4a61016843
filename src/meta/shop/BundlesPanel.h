#pragma once

#include "input/DoublePress.h"
#include "meta/shop/ShopOffers.h"
#include "meta/shop/ShopPanel.h"

class BundleObject;
class ScrollView;
class Toggle;
struct PlayerReward;

// What the shop sells in bundles, on two pages: kits and currencies, and boosters. Who lacks diamonds for a booster
// sees a short offer in their place.
class BundlesPanel : public ShopPanel {
public:
    void OpenCurrencies();
    void OpenBoosters();
    void OpenOutOfCurrency();
    void ShowBalances() const;  // of the currencies that matter on the page
    void Hide() override;

    Ref<ScrollView> scrollView;  // its content takes a copy of the column for each column of tiles
    Ref<Object> columnTemplate;
    Ref<BundleObject> currencyBundleTemplate, kitBundleTemplate, boosterBundleTemplate, moreOffersTemplate;
    Ref<Toggle> currencyToggle, boostersToggle;
    Ref<Object> togglesParent, outOfCurrencyLabel;  // one of them shows
    Ref<Object> moneyNote;                          // while something is sold for money
    Ref<Object> helpersNote;                        // how to learn what a helper does
    float showingBundlesInterval = .02f;            // seconds of real time from one tile to the next

    static void Describe(Class<BundlesPanel>& table);

protected:
    void OnFirstFrame() override;

private:
    enum class SelectedToggle { None, Currency, Boosters };

    void OpenAllOffers();
    void Present(SelectedToggle toggle, const ShopOffers::Page& page);
    void AddTile(Object& column, const BundleData* bundle);
    Routine ShowBundlesDelayed();
    void Buy(const BundleData& bundle, const BundleObject& tile);
    static std::vector<PlayerReward> Purchase(const BundleData& bundle);
    void Clear();

    SelectedToggle _selectedToggle = SelectedToggle::None;
    DoublePress _purchase;
    std::optional<ShopOffers> _offers;
    std::vector<Ref<BundleObject>> _currentBundleObjects;
};
