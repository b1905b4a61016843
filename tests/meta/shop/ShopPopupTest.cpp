/*
 * Plays through the shop as a player would: opens one of its pages, taps buttons by their path and
 * compares balance, goods and visible tiles. The fixture brings the game to the map with an empty
 * purse, and each test then sets the coins and diamonds it needs. Settle has to follow an opening
 * or a tap before the result is read, and where a test leaves it out, the early input is the
 * point. Purchases that must last are checked after a restart.
 */
#include "meta/shop/ShopPopup.h"

#include "core/DateTimeExtension.h"
#include "core/EventManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/Slot.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "input/SelectableObject.h"
#include "meta/daily/TimeManager.h"
#include "meta/economy/PaymentPopup.h"
#include "meta/shop/BundlesPanel.h"
#include "meta/shop/PurchasePopup.h"
#include "support/InterfaceTest.h"
#include "ui/widgets/Skinable.h"
#include "ui/widgets/Text.h"

class ShopPopupTest : public InterfaceTest {
protected:
    void SetUp() override {
        StartAtRest(FREE_TO_PLAY);
        M::PP()->SetCurrentLevel("2_1");
        Play(ContentType::MapMenu);
        // The map may open popups by itself, and they would catch the taps. The balance is set
        // last, so nothing received on the way here counts.
        M::UI()->CloseOpenPopups();
        Settle();
        Have(0, 0);
    }

    static void Have(int coins, int diamonds) {
        // Mind the names: the slot keeps coins in gold and diamonds in coins.
        M::PP()->GetSelectedSlot().gold = coins;
        M::PP()->GetSelectedSlot().coins = diamonds;
    }
    static std::pair<int, int> Balance() { return {M::PP()->GetVirtualCurrency(), M::PP()->GetPremiumCurrency()}; }

    static ShopPopup& Shop() { return *M::UI()->shopPopup; }
    static bool Shows(std::string_view path) { return At(path).IsActiveInHierarchy(); }
    // Looks in the main panel only, and for a tile that exists, whether or not it can be seen.
    static bool HasTile(std::string_view id) { return Shop().mainPanel->object->FindDescendant(id) != nullptr; }
};

TEST_F(ShopPopupTest, GoodsForMoneyAreHadAtOnceAndAnnounced) {
    std::vector<std::string> heard;
    M::PurchaseManager()->ItemPurchased.Subscribe(
        &listener, [&](auto& source, auto& kind, auto& id, int amount, auto& code, float price) {
            heard.push_back(Concat(source, ' ', kind, ' ', id, ' ', amount, ' ', code, ' ', price));
        });
    std::vector<std::string> sources;
    // One handler serves both currencies, so the list shows the order of the earnings across the
    // two.
    const auto note = [&](int, auto& type, auto& source) { sources.push_back(Concat(type, ' ', source)); };
    M::EM()->PremiumCurrencyEarned.Subscribe(&listener, note);
    M::EM()->VirtualCurrencyEarned.Subscribe(&listener, note);
    Shop().OpenMainShopCurrency();
    Settle();
    TapAndSettle("diamonds_pocket/Buy");
    TapAndSettle("kit_opening_day/Buy");
    // The pocket of coins is not on the short page, so the full one has to be opened first.
    Tap("Column/More");
    Settle();
    TapAndSettle("coins_pocket/Buy");
    EXPECT_THAT(heard, testing::ElementsAre("ShopPopup Bundle diamonds_pocket 1 RC 0.99",
                                            "ShopPopup Kit kit_opening_day 1 RC 2.99",
                                            "ShopPopup Bundle coins_pocket 1 RC 0.99"));
    EXPECT_THAT(sources,
                testing::ElementsAre("ShopPopup CurrencyBundle_diamonds_pocket", "ShopPopup KitBundle_kit_opening_day",
                                     "ShopPopup CurrencyBundle_coins_pocket"));

    RestartGame();
    // Read after the restart, so the goods were saved. Of the 170 diamonds 50 come from
    // diamonds_pocket, the rest from the kit.
    EXPECT_EQ(Balance(), std::pair(2500, 170));
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 3);
    EXPECT_TRUE(M::PP()->HasInfiniteLifes());
}

TEST_F(ShopPopupTest, WhoLacksDiamondsForABoosterCanGetThemAndGoesOn) {
    // Exactly the price of one purchase. The second attempt finds 0 diamonds and gets only the
    // notice; the pocket then adds 50, and 50 less 30 leaves 20.
    Have(0, 30);
    Shop().OpenMainShopBoosters();
    Settle();
    TapAndSettle("booster_teabreak/Buy");
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 3);
    EXPECT_EQ(Balance(), std::pair(0, 0));

    TapAndSettle("booster_teabreak/Buy");
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 3);
    EXPECT_TRUE(Shows("Main/TooFew"));
    TapAndSettle("diamonds_pocket/Buy");
    EXPECT_FALSE(Shows("Main/TooFew"));
    TapAndSettle("booster_teabreak/Buy");
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 6);
    EXPECT_EQ(Balance(), std::pair(0, 20));
}

TEST_F(ShopPopupTest, OneHelperIsBoughtOnceAndLeadsBack) {
    Have(0, 90);
    Shop().OpenBoosterShop("teabreak");
    Settle();
    Tap("Deal/Buy");
    // Tapped again before the popup has settled. The 90 diamonds would pay for a second purchase,
    // so only the shop itself can prevent it, and 60 must be left.
    Tap("Deal/Buy");
    Settle();
    EXPECT_FALSE(Shop().isOpen);
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 3);
    EXPECT_EQ(Balance(), std::pair(0, 60));

    // One diamond short: the purchase leads to the main shop with its diamonds and grants nothing.
    Have(0, 29);
    Shop().OpenBoosterShop("teabreak");
    Settle();
    TapAndSettle("Deal/Buy");
    EXPECT_TRUE(HasTile("diamonds_pocket"));
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 3);
}

TEST_F(ShopPopupTest, AHelperWithoutASoundPriceIsNotSold) {
    // A price in diamonds has to be a whole number that is not negative. For anything else the
    // button to buy is hidden, so the helper cannot go for nothing or for a wrong sum.
    for (const char* price : {"", "free", "-30", "2.5"}) {
        M::MM()->inGamePurchasesSheet->rows["booster_teabreak"].price = price;
        Shop().OpenBoosterShop("teabreak");
        Settle();
        EXPECT_FALSE(Shows("Deal/Buy")) << price;
    }
}

TEST_F(ShopPopupTest, OnlyWhoHasNoLifeIsOfferedOneAndTheFocusBeginsAtWhatCostsNothing) {
    struct Case {
        int lives, advertsToday;
        bool isInfinite;
        const char *buys, *focus, *title;
    };
    // Two adverts today still leave one, three use them up. The focus then falls on Close and not
    // on the button that costs diamonds. Neither a life in hand nor infinite lives leave anything
    // to offer, even with 0 lives on the counter.
    const Case cases[] = {
        {0, 2, false, "advert diamonds ", "Watch", "Out of lives"},
        {0, 3, false, "diamonds ", "Close", "Out of lives"},
        {1, 0, false, "", "Close", "Lives"},
        {0, 0, true, "", "Close", "Lives"},
    };
    auto& slot = M::PP()->GetSelectedSlot();
    for (const auto& [lives, advertsToday, isInfinite, buys, focus, title] : cases) {
        SCOPED_TRACE(Concat(lives, " lives, ", advertsToday, " adverts"));
        slot.lives = lives;
        slot.livesAdsToday = advertsToday;
        // The wait for the next life starts now, so none comes back by itself while the case runs.
        M::PP()->SetLiveRetrieveTimestamp(DateTimeExtension::ConvertToString(M::TimeManager()->CurrentDateTime()));
        if (isInfinite) M::PP()->AddCurrentInfiniteLivesTimestamp(60);
        M::PP()->SetLastInfiniteLivesTiestamp(M::TimeManager()->GetCurrentDateTime().Text());
        M::PP()->SetInfiniteLivesTrigger(isInfinite);
        Shop().OpenLifesShop();
        Settle();
        EXPECT_EQ(Concat(Shows("Deal/Watch") ? "advert " : "", Shows("Deal/Buy") ? "diamonds " : ""), buys);
        EXPECT_EQ(Shop().FirstFocus(0)->object->name, focus);
        EXPECT_EQ(Shop().singleItemPanel->header->GetText(), title);
    }
}

TEST_F(ShopPopupTest, ALifeComesFromDiamondsFromAnAdvertOrByItself) {
    const int cost = MainManager::Config->lifeCost;
    auto& slot = M::PP()->GetSelectedSlot();
    // Opens the shop with no lives and the given number of minutes already waited for the next
    // one.
    const auto openWithout = [&](double minutesAgo) {
        slot.lives = 0;
        M::PP()->SetLiveRetrieveTimestamp(DateTimeExtension::ConvertToString(M::TimeManager()->CurrentDateTime() -
                                                                             Duration::FromMinutes(minutesAgo)));
        Shop().OpenLifesShop();
        Settle();
    };
    Have(0, cost);
    openWithout(0);
    TapAndSettle("Deal/Buy");
    EXPECT_EQ(M::PP()->GetLifes(), 1);
    EXPECT_EQ(Balance(), std::pair(0, 0));
    EXPECT_FALSE(Shop().isOpen);

    openWithout(0);
    TapAndSettle("Deal/Watch");
    // The popup closes as soon as the advert begins, and the life follows within the five seconds
    // stepped below.
    EXPECT_FALSE(Shop().isOpen);
    StepSeconds(5);
    EXPECT_EQ(M::PP()->GetLifes(), 1);
    EXPECT_EQ(slot.livesAdsToday, 1);

    // .05 minutes, or three seconds, before the next life is due. When it comes, the offer has
    // lost its purpose and the popup closes by itself.
    openWithout(MainManager::Config->retrieveLifeOvertime - .05);
    EXPECT_TRUE(Shop().isOpen);
    StepSeconds(4);
    EXPECT_EQ(M::PP()->GetLifes(), 1);
    EXPECT_FALSE(Shop().isOpen);
}

TEST_F(ShopPopupTest, DiamondsStandInForMissingCoins) {
    int granted = 0;
    // The callback is where the buyer would receive the upgrade, so granted counts the purchases
    // that went through.
    const auto buy = [&] { M::PurchaseManager()->PurchaseUpgrade("Test", "oven_lvl_0", 100, [&] { ++granted; }); };
    // Of the price of 100 coins 60 are missing, and they cost 4 diamonds. With 3 the question is
    // still asked, but confirming it takes nothing and leads to the shop for diamonds.
    Have(40, 3);
    buy();
    // Pressed before the popup has settled, so it must not count as an answer. The second press,
    // after Settle, closes it.
    PressEscape();
    EXPECT_TRUE(M::UI()->paymentPopup->IsListed()) << "nobody has seen the question yet";
    Settle();
    PressEscape();
    Settle();
    EXPECT_FALSE(M::UI()->paymentPopup->isOpen);

    buy();
    Settle();
    M::UI()->paymentPopup->confirmButton->Press();
    Settle();
    EXPECT_EQ(granted, 0);
    EXPECT_EQ(Balance(), std::pair(40, 3));
    EXPECT_TRUE(HasTile("diamonds_pocket"));
    Shop().Close();
    Settle();

    // With 4 diamonds the same purchase goes through and takes both balances down to 0.
    Have(40, 4);
    buy();
    Settle();
    M::UI()->paymentPopup->confirmButton->Press();
    Settle();
    EXPECT_EQ(granted, 1);
    RestartGame();
    EXPECT_EQ(Balance(), std::pair(0, 0));
}

TEST_F(ShopPopupTest, AnUpgradeOfALaterEpisodeIsShownButNotSold) {
    // A copy, so the changed episode does not reach the sheet.
    UpgradesSheetData oven = *M::MM()->upgradesSheet->GetUpgradeSheetData("cafe_oven");
    oven.episodeLevel2 = "episode_3";
    PurchasePopup& popup = *M::UI()->PurchasePopup;
    // For level 0 the upgrade is on sale. Level 1 depends on episodeLevel2, and episode 3 is still
    // ahead of a player at 2_1, so price and button are hidden.
    for (const int level : {0, 1}) {
        popup.OpenUpgradePurchase(oven, level, nullptr);
        EXPECT_EQ(popup.confirmButton->object->IsActiveSelf(), level == 0);
        EXPECT_EQ(popup.pricePanel->IsActiveSelf(), level == 0);
    }
    // The popup still shows level 1 from the last pass, and its text must name the episode to wait
    // for.
    EXPECT_THAT(popup.descriptionText->GetText(), testing::HasSubstr("3"));
}
