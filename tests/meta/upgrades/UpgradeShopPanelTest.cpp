#include "meta/upgrades/UpgradeShopPanel.h"

#include "core/EventManager.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/widgets/Image.h"
#include "map/overview/EnvironmentPopup.h"
#include "map/overview/MapTest.h"
#include "meta/economy/RewardPopup.h"
#include "meta/shop/PurchasePopup.h"
#include "meta/upgrades/UpgradePopup.h"
#include "meta/upgrades/UpgradeProggresSlider.h"
#include "meta/upgrades/UpgradeWindow.h"
#include "ui/widgets/Text.h"

namespace {

// A café with five upgrades, whose page is reached from the map.
class UpgradeShopPanelTest : public MapTest {
protected:
    void SetUp() override {
        WriteSheet(
            "main/Upgrades",
            {{"#uniqueId", "#upgradeId", "#locationNumber", "#unlockLevel", "#costLevel1", "#costLevel2", "#costLevel3",
              "#upgradeDisplayName", "#affectedObjectsLevel1", "#affectedObjectsLevel2", "#affectedObjectsLevel3"},
             {"cafe_oven", "quick_cooker", "1", "1_1", "100", "200", "", "upgrade_cafe_oven", "", "", ""},
             {"cafe_tea", "fine_recipe", "1", "1_1", "50", "", "", "upgrade_cafe_tea", "", "", ""},
             {"cafe_tray", "bigger_tray", "1", "1_4", "10", "", "", "upgrade_cafe_tray", "", "", ""},
             {"cafe_cushions", "comfort", "1", "2_1", "10", "", "", "upgrade_cafe_cushions", "", "", ""},
             {"fair_band", "comfort", "3", "3_1", "10", "", "", "upgrade_fair_band", "", "", ""}});
        StartAtRest(FREE_TO_PLAY);
    }

    void OpenPage(std::string_view level, int coins = 400, int location = 1) {
        ComeTo(level);
        M::PP()->AddVirtualCurrency(coins - M::PP()->GetVirtualCurrency(), "Test", "Test");
        ShowMap();
        TapAndSettle(Concat("Marker", location, "/Visit"));
        TapAndSettle("PlaceUpgrades");
    }
    void Buy(std::string_view id) {
        TapAndSettle(Concat(id, "/Offer/Buy"));
        TapAndSettle("PurchasePopup/Window/Content/Answers/Yes");
    }
    static bool IsForSale(std::string_view id) { return IsSeen(Concat(id, "/Offer/Buy")); }
    static std::string Stars() { return At<Root::Text>("Bars/Bar/Count").GetText(); }
};

TEST_F(UpgradeShopPanelTest, ABarPassesOnWhatItHasNoNeedOf) {
    const std::tuple<int, std::vector<int>, std::vector<int>> cases[] = {
        {2, {3}, {2}}, {3, {3, 4}, {3, 0}}, {5, {3, 4}, {3, 2}}, {9, {3, 4}, {3, 4}}, {1, {}, {}}};
    for (const auto& [stars, needs, shares] : cases)
        EXPECT_EQ(UpgradeProggresSlider::ShareOut(stars, needs), shares) << stars;
}

TEST_F(UpgradeShopPanelTest, TheListOfAllShowsWhatIsHadAndWhatTheNextLevelCosts) {
    M::PP()->BuyUpgrade("cafe_oven");
    UpgradePopup& popup = *M::UI()->upgradePopup;
    popup.Open();
    Settle();
    EXPECT_EQ(popup.upgradesParentObj->Children().size(), 5u);
    EXPECT_EQ(At<Root::Text>("cafe_oven/Price").GetText(), "200");
    const std::vector<Ref<Image>>& stars = At<UpgradeWindow>("cafe_oven").stars;
    EXPECT_TRUE(stars[0]->IsEnabled() && !stars[1]->IsEnabled());
    popup.testCountOfUpgrades = 2;
    popup.Open();
    EXPECT_EQ(popup.upgradesParentObj->Children().size(), 2u);
}

TEST_F(UpgradeShopPanelTest, EachLevelIsPaidForAndStoredUntilThereIsNoneLeft) {
    std::vector<std::pair<std::string, int>> bought;
    M::EM()->UpgradeBought.Subscribe(&listener, [&](std::string id, int level) { bought.emplace_back(id, level); });
    OpenPage("1_2");
    Buy("cafe_oven");
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), 300);
    EXPECT_EQ(Stars(), "1/4");
    EXPECT_EQ(PlayerProfile().GetBoughtUpgrades().Get("cafe_oven", -1), 0) << "as the next start reads it";

    Buy("cafe_oven");
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), 100);
    EXPECT_THAT(bought, testing::ElementsAre(testing::Pair("cafe_oven", 0), testing::Pair("cafe_oven", 1)));
    EXPECT_FALSE(IsForSale("cafe_oven"));
    EXPECT_TRUE(IsSeen("cafe_oven/Offer/Maxed"));
}

TEST_F(UpgradeShopPanelTest, DiamondsPayForMissingCoinsAndThePageTellsSo) {
    M::PP()->AddPremiumCurrency(100 - M::PP()->GetPremiumCurrency(), "Test", "Test");
    OpenPage("1_2", 40);
    Buy("cafe_oven");
    TapAndSettle("PaymentPopup/Window/Content/ButtonRow/Yes");
    EXPECT_EQ(M::PP()->GetBoughtUpgrades().Get("cafe_oven", -1), 0);
    EXPECT_EQ(At<Root::Text>("CountersOnTop/Coins/Amount").GetText(), "0");
    EXPECT_EQ(At<Root::Text>("CountersOnTop/Diamonds/Amount").GetText(), "96");
    EXPECT_EQ(At<Root::Text>("cafe_oven/Offer/Buy/Face/Price").GetText(), "200");
    EXPECT_EQ(Stars(), "1/4");
}

TEST_F(UpgradeShopPanelTest, WhatComesLaterIsLockedAndWhatComesWithAnotherEpisodeIsNotThere) {
    OpenPage("1_3");
    EXPECT_TRUE(IsSeen("cafe_tray/Locked"));
    EXPECT_FALSE(IsForSale("cafe_tray") || IsSeen("cafe_cushions"));
    PressEscape();
    Settle();
    OpenPage("1_4");
    EXPECT_TRUE(IsForSale("cafe_tray"));
}

TEST_F(UpgradeShopPanelTest, APriceThatCannotBeReadSellsNothing) {
    auto& rows = M::MM()->upgradesSheet->rows;
    for (const char* price : {"a lot", "0", "-5"}) {
        rows["cafe_oven"].costLevel1 = price;
        OpenPage("1_2");
        EXPECT_FALSE(IsForSale("cafe_oven")) << price;
        EXPECT_TRUE(IsForSale("cafe_tea"));
        PressEscape();
        Settle();
    }
}

TEST_F(UpgradeShopPanelTest, AFullBarGivesItsPresentOnce) {
    OpenPage("1_4");
    int grants = 0;
    M::EM()->PopupShow.Subscribe(&listener, [&](Popup* popup) { grants += popup == M::UI()->rewardPopup.Get(); });
    const int diamonds = M::PP()->GetPremiumCurrency();
    for (const char* upgrade : {"cafe_oven", "cafe_oven", "cafe_tea", "cafe_tray"}) {
        TapAndSettle("Bars/Bar/Reward");
        EXPECT_EQ(grants, 0);
        Buy(upgrade);
    }
    Tap("Bars/Bar/Reward");
    TapAndSettle("Bars/Bar/Reward");
    StepSeconds(1);
    EXPECT_EQ(grants, 1);
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), diamonds + 30);
    EXPECT_TRUE(PlayerProfile().GetRewardedEpisodeUpgrades().Contains("episode_1"));
    EXPECT_FALSE(IsSeen("Bars/Bar/Reward"));
}

TEST_F(UpgradeShopPanelTest, ClosingGivesTheMapItsWheelBackAndLeavesNoBadge) {
    const Object& wheel = *M::UI()->enviroPopup->object;
    const Object* const parent = wheel.Parent();
    OpenPage("1_4");  // which brings the tray
    EXPECT_TRUE(wheel.IsWithin(&At("ShopPopup")));
    PressEscape();
    Settle();
    EXPECT_EQ(wheel.Parent(), parent);
    EXPECT_TRUE(IsSeen("EnvironmentPopup/Window/Dial"));
    EXPECT_LT(wheel.SiblingIndex(), At("BriefingPopup").SiblingIndex());
    EXPECT_FALSE(IsSeen("PlaceUpgrades/Badge"));
}

TEST_F(UpgradeShopPanelTest, TheBackKeyLeavesOnlyTheQuestionInFront) {
    OpenPage("1_4");
    TapAndSettle("cafe_oven/Offer/Buy");
    PressEscape();
    Settle();
    EXPECT_FALSE(M::UI()->PurchasePopup->isOpen);
    EXPECT_TRUE(IsForSale("cafe_oven"));
}

TEST_F(UpgradeShopPanelTest, TheBalancesStayInSightAlsoAboveABriefing) {
    OpenPage("1_2");
    PressEscape();
    Settle();
    TapAndSettle("Buttons/1_1");
    TapAndSettle("BriefingPopup/Window/PlaceUpgrades");
    Buy("cafe_oven");
    EXPECT_TRUE(IsSeen("CountersOnTop/Coins"));
    PressEscape();
    Settle();
    EXPECT_FALSE(IsSeen("CountersOnTop/Coins"));
    EXPECT_TRUE(IsSeen("CountersOnTop/Lives"));
}

TEST_F(UpgradeShopPanelTest, TwoChaptersOfOneEpisodeShareABar) {
    OpenPage("3_6", 400, 3);
    EXPECT_EQ(At("Bars").Children().size(), 1u);
    EXPECT_EQ(Stars(), "0/1");
}

}  // namespace
