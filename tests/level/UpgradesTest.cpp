/*
 * Opens the same yard level in the premium and the free-to-play edition and checks what shop
 * upgrades do there to station values, pictures, places and capacities. The fixture writes the
 * upgrade and balance tables and the level's objects, and a test may extend or replace them, as
 * long as it does so before the game reads them. The free-to-play edition is likewise chosen
 * before the game starts. Purchases go through the player's profile, and their effect is checked
 * after the level is next opened.
 */
#include "data/balance/BalanceManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/graphics/SpriteRenderer.h"
#include "support/PlaceTest.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/places/OrderTarget.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/Stocker.h"

namespace {

class UpgradesTest : public PlaceTest {
protected:
    UpgradesTest() {
        // Each row ties one upgrade to a place and to the objects it affects, and upgradeId joins
        // it to its values in the next table. Only keep_warm belongs to location 3, so it must
        // change nothing in this level.
        WriteTable("main/Upgrades", R"(
            #uniqueId | #upgradeId   | #locationNumber | #unlockLevel | #costLevel1 | #costLevel2 | #costLevel3 | #affectedObjectsLevel1 | #affectedObjectsLevel2 | #affectedObjectsLevel3 | #upgradeDisplayName | #recommendationLevel1 | #recommendationLevel2 | #recommendationLevel3 | #episodeLevel1 | #episodeLevel2 | #episodeLevel3
            oven      | quick_cooker | 9               | 9_1          | 1           | 1           | 1           | Tea Bun                | Tea Bun                | Tea Bun
            jar       | tip_jar      | 9               | 9_1          | 1           | 1           | 1
            elsewhere | keep_warm    | 3               | 9_1          | 1           | 1           | 1
            tray      | bigger_tray  | 9               | 9_1          | 1           | 1
            shelf     | bigger_stock | 9               | 9_1          | 1           | 1           | 1           | Shelf                  | Shelf                  | Shelf
            table     | extra_place  | 9               | 9_1          | 1           |             |             | Table2
            line      | extra_place  | 9               | 9_1          | 1           |             |             | Payer1)");
        // The values are not all used alike. With a base of 8, level 2 of quick_cooker multiplies
        // to 8 * 0.5 = 4, while level 2 of tip_jar adds up to 8 + 6 = 14.
        WriteTable("main/UpgradesBalance", R"(
            #upgradeId   | #valuesLevel1 | #valuesLevel2 | #valuesLevel3 | #descLevel1 | #descLevel2 | #descLevel3
            quick_cooker | 0.75          | 0.5           | 0.25
            tip_jar      | 3             | 6             | 9
            keep_warm    | 2             | 4             | 6
            bigger_tray  | 1             | 2
            bigger_stock | 1             | 2             | 3
            extra_place  | 1)");
        WriteTable("yard/LevelModifiers", "#modifier | #1\nthinkTime | 2");
        // This list narrows the upgrade's own one: the oven row names Tea and Bun, and only Tea
        // may change.
        rootFields = R"("objectsWithUpgrades": ["Tea"], "objectsWithVisualUpgrades": ["Jar", "TipPile"])";
        // Jar swaps its picture with the level, while TipPile gets its sprites as children.
        // Premium shows the fixed levels given here, 2 and 0, so the jar is gold and the pile
        // stays empty.
        things =
            R"({"name": "Jar", "SpriteRenderer": {}, "VisualUpgrades": {"upgradeUniqueId": "jar", "levelToShowOnPremium": 2,
                       "spritesForLevel1": ["Art/Icons/star_silver"], "spritesForLevel2": ["Art/Icons/star_gold"]}},
                    {"name": "TipPile", "VisualUpgrades": {"upgradeUniqueId": "jar", "levelToShowOnPremium": 0,
                       "visualUpgradeMethod": "AddNewSprites", "spritesForLevel1": ["F2P/coin", "F2P/coin"]}})";
    }

    // The base is 8 throughout, so a result of 8 means that no upgrade was applied.
    static float ValueFrom8(std::string_view parameter, std::string_view station) {
        return M::BM()->GetValue(parameter, station, 8);
    }
    static bool JarShows(std::string_view picture) {
        return At<SpriteRenderer>("Jar").sprite == Resources::Load<Sprite>(picture);
    }
};

TEST_F(UpgradesTest, PremiumHasAllOfItsPlaceAtTheirBestAndOnlyShowsTheBlockedOnes) {
    Open();
    // Premium uses the third level without a purchase: 8 * 0.25 = 2.
    EXPECT_EQ(ValueFrom8("cookingTime", "Tea"), 2);
    EXPECT_EQ(ValueFrom8("cookingTime", "Bun"), 8) << "the place's root does not list it";
    EXPECT_EQ(ValueFrom8("cookerDoneTime", "Tea"), 8);
    // The tip stays at its base although the jar is drawn at level 2, so in premium this upgrade
    // is only a picture.
    EXPECT_EQ(ValueFrom8("tipForOrder", "Table1"), 8);
    EXPECT_TRUE(JarShows("Art/Icons/star_gold"));
    EXPECT_THAT(At("TipPile").Children(), testing::IsEmpty());
    EXPECT_TRUE(Part<OrderTarget>("Table2").object->IsActiveInHierarchy());
    EXPECT_EQ(M::BM()->thinkTime, 1 + 2);
}

TEST_F(UpgradesTest, AValueThatIsNoNumberIsToldAndCountsAsNothing) {
    // Must come before Boot, so that the game starts with a tip_jar whose first level cannot be
    // read as a number.
    WriteTable("main/UpgradesBalance", R"(
        #upgradeId   | #valuesLevel1 | #valuesLevel2 | #valuesLevel3 | #descLevel1 | #descLevel2 | #descLevel3
        tip_jar      | abc           | 6             | 9)");
    edition = FREE_TO_PLAY;
    Boot();
    M::PP()->BuyUpgrade("jar");
    C::IF_DEBUG_MODE = true;
    Open();
    EXPECT_EQ(ValueFrom8("tipForOrder", "Table1"), 8);
    EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("upgrade tip_jar (abc)")));
}

TEST_F(UpgradesTest, FreeToPlayHasWhatWasBought) {
    edition = FREE_TO_PLAY;
    Boot();
    // Buying the same upgrade twice raises it to level 2, so the oven turns 8 into 4, while the
    // one jar adds 3 to make 11.
    for (const char* upgrade : {"oven", "oven", "jar"}) M::PP()->BuyUpgrade(upgrade);
    Open("ORDER | Baker | Tea | Table1");
    EXPECT_EQ(ValueFrom8("cookingTime", "Tea"), 4);
    EXPECT_EQ(ValueFrom8("tipForOrder", "Table1"), 11);
    EXPECT_TRUE(JarShows("Art/Icons/star_silver"));
    EXPECT_FLOAT_EQ(At("TipPile").Children().at(1)->LocalPosition().z, -.02f);
    EXPECT_FALSE(Part<OrderTarget>("Table2").object->IsActiveInHierarchy());

    const Customer& guest = AwaitOrderAt("Table1");
    Work({"Tea", "Table1"});
    AwaitPayer();
    EXPECT_EQ(guest.currentTarget->object->name, "Payer2") << "the first line is not bought";

    // The second jar counts once the level is opened again: 8 + 6 = 14, no longer 11.
    for (const char* upgrade : {"jar", "table"}) M::PP()->BuyUpgrade(upgrade);
    Open();
    EXPECT_EQ(ValueFrom8("tipForOrder", "Table1"), 14);
    EXPECT_TRUE(Part<OrderTarget>("Table2").object->IsActiveInHierarchy());
}

TEST_F(UpgradesTest, InFreeToPlayTheShopSizesTheTrayAndTheStocks) {
    edition = FREE_TO_PLAY;
    // The leading comma continues the list of objects that the fixture has begun.
    things +=
        R"(, {"name": "Shelf", "from": "Stations/Stocker", "position": [2, 4, 4], "ItemMaker": {"recipes": [{"output": "Bun"}]}})";
    rootFields = R"("objectsWithUpgrades": ["Shelf"])";
    for (const int bought : {0, 1, 2}) {
        // The script asks for a tray of 7, which free-to-play overrules with 3 plus the bought
        // level.
        Open("INVENTORY | Mara | 7");
        EXPECT_EQ(Mara().inventorySize, 3 + bought);
        EXPECT_EQ(Part<Stocker>("Shelf").maxCount, 5 + bought);
        EXPECT_EQ(Part<Stocker>("Shelf").Count(), 3) << "there is more room, and no more in it";
        // Buying comes after the checks, so the passes see levels 0, 1 and 2. Stopping there also
        // keeps the tray within the two levels its row has prices for.
        for (const char* upgrade : {"tray", "shelf"})
            if (bought < 2) M::PP()->BuyUpgrade(upgrade);
    }
}

TEST_F(UpgradesTest, AStockWhoseRestockingIsForSaleBeginsSmallInFreeToPlay) {
    WriteContent("resources/Records/Upgrades/bigger_stock.json",
                 R"({"id": "bigger_stock", "levels": [{"parameters": [{"parameter": "restockerIncrement"}]}]})");
    things +=
        R"(, {"name": "Shelf", "from": "Stations/Stocker", "Stocker": {"initialCount": 4, "autoScheduleRestock": true}})";
    rootFields = R"("objectsWithUpgrades": ["Shelf"])";
    for (const auto& [played, count] : {std::pair{PREMIUM, 4}, {FREE_TO_PLAY, 2}}) {
        // The assignment inside the trace is what switches the edition, so it has to stand before
        // Open.
        SCOPED_TRACE(edition = played);
        Open();
        EXPECT_EQ(Part<Stocker>("Shelf").Count(), count);
        EXPECT_EQ(Part<Stocker>("Shelf").autoScheduleRestock, edition == PREMIUM);
        QuitGame();
    }
    // The loop ended in free-to-play and quit the game, so it is booted again before the profile
    // can take a purchase.
    Boot();
    M::PP()->BuyUpgrade("shelf");
    Open();
    // The second pass looks at the same stock after a soft restart, where the bought increment
    // must not be added once more.
    for (int rewinds = 0; rewinds < 2; ++rewinds) {
        EXPECT_EQ(Part<Stocker>("Shelf").incrementValue, 2) << rewinds;
        M::LM()->SoftRestart(TimelineType::Gameplay);
    }
}

}  // namespace
