/*
 * Checks which bundles the shop offers and how they are laid out in columns. The fixture writes a
 * small purchases sheet before the game starts, and ShopOffers builds its pages from those rows
 * and the player's level. Ids turns a page into one line of text, so that order, columns and the
 * tile for more can be compared at a glance.
 */
#include "meta/shop/ShopOffers.h"

#include "data/profile/PlayerProfile.h"
#include "support/InterfaceTest.h"

class ShopOffersTest : public InterfaceTest {
protected:
    void SetUp() override {
        const auto row = [](std::string id, std::string type, std::string content, std::string priority = "",
                            std::string tag = "") -> std::vector<std::string> {
            // The values follow the order of the sheet's header below. Boosters cost diamonds (PC)
            // and the other rows real money (RC), each at a price of 5.
            return {id, type, content, type == "booster" ? "PC" : "RC", "5", priority, tag, "", ""};
        };
        WriteSheet("main/InGamePurchases", {{"#id", "#type", "#content", "#currencyCode", "#price", "#priority", "#tag",
                                             "#displayName", "#spriteName"},
                                            row("keep_playing_price", "", ""),
                                            row("plain", "kit", "PC_5 teabreak_1"),
                                            row("second", "kit", "PC_5 teabreak_1", "2"),
                                            row("late", "kit", "PC_5 lantern_1", "1"),
                                            row("first", "kit", "InfiniteLHearts_60", "1"),
                                            row("other", "kit", "PC_5"),
                                            row("shell", "currency", "PC_50"),
                                            row("purse", "currency", "VC_500"),
                                            row("jar", "currency", "PC_200", "", "best_value"),
                                            row("chest", "currency", "PC_900"),
                                            row("tea", "booster", "teabreak_3"),
                                            row("lamp", "booster", "lantern_3"),
                                            row("wind", "booster", "tailwind_3"),
                                            row("mixed", "booster", "teabreak_3 PC_1"),
                                            row("word", "booster", "kindword_3")});
        StartAtRest(FREE_TO_PLAY);
    }

    // "first, second, shell purse, jar +"
    static std::string Ids(const ShopOffers::Page& page) {
        std::vector<std::string> columns;
        for (const ShopOffers::Column& column : page) {
            std::vector<std::string> ids;
            // A null bundle is no gap but the tile that leads on to the full page, written as a
            // plus.
            for (const BundleData* bundle : column) ids.push_back(bundle ? bundle->id : "+");
            columns.push_back(Join(ids, " "));
        }
        return Join(columns, ", ");
    }
};

TEST_F(ShopOffersTest, ThePagesShowWhatThePlayerCanUse) {
    struct Case {
        const char *level, *currencies, *all, *boosters;
    };
    // The short page puts kits with a priority first, lowest number ahead, and equal ones in sheet
    // order: late before first at 4_2. At 1_1 only first has one, so other fills up. The full page
    // keeps the sheet's order. Whatever holds a booster not yet unlocked is left out, such as late
    // before 4_2, and mixed never shows, as it holds more than a booster.
    const Case cases[] = {
        {"1_1", "first, other, shell purse, jar +", "first, other, shell purse, jar chest", ""},
        {"1_5", "first, second, shell purse, jar +", "plain, second, first, other, shell purse, jar chest", "tea wind"},
        {"4_2", "late, first, second, shell purse, jar +", "plain, second, late, first, other, shell purse, jar chest",
         "tea lamp, wind word"},
    };
    for (const auto& [level, currencies, all, boosters] : cases) {
        SCOPED_TRACE(level);
        M::PP()->SetCurrentLevel(level);
        // Made after the level is set, because the level decides what is on offer.
        const ShopOffers offers;
        EXPECT_EQ(Ids(offers.Currencies(false)), currencies);
        EXPECT_EQ(Ids(offers.Currencies(true)), all);
        EXPECT_EQ(Ids(offers.Boosters()), boosters);
    }
}

TEST_F(ShopOffersTest, WhatHoldsAnythingUnreadableIsNotSold) {
    // A copy, so the changes to its content do not reach the sheet.
    InGamePurchasesSheetData row = M::MM()->inGamePurchasesSheet->rows.Get("second");
    EXPECT_EQ(BundleData(row).cost, 5);
    // The price stays 5 throughout, so the cost is lost through the content alone. One unreadable
    // entry is enough: in the last case PC_5 is sound and biscuit_1 is not.
    for (const char* content : {"", "PC", "PC_ten", "PC_5 biscuit_1"}) {
        row.content = SplitWords(content);
        EXPECT_EQ(BundleData(row).cost, std::nullopt) << content;
    }
}

TEST_F(ShopOffersTest, WhoLacksDiamondsSeesWhatWouldDoAndTheBestValue) {
    const ShopOffers offers;
    // The first bundle with enough diamonds comes first, then the one tagged best_value if it is
    // enough too. For 600 only the chest with 900 will do, and the jar with 200 is left out. For
    // 1000 none suffices, so the best value stands alone.
    EXPECT_EQ(Ids(offers.ForWhoLacks(0)), "shell, jar, +");
    EXPECT_EQ(Ids(offers.ForWhoLacks(600)), "chest, +");
    EXPECT_EQ(Ids(offers.ForWhoLacks(1000)), "jar, +");
}
