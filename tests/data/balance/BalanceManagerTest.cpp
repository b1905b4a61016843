/*
 * Checks where balance values come from and how modifiers change them. Start writes a small
 * Balance sheet, starts the game in an edition and hands out the manager. Init then reads the
 * values for the current difficulty and drops earlier modifiers, so the tests call it after each
 * change of difficulty and before each new set of modifiers. GetValue combines a value with the
 * modifiers for all objects and for the one that is named.
 */
#include "data/balance/BalanceManager.h"

#include "data/balance/BalanceConfig.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/level/CustomerSheet.h"
#include "data/sheets/level/OrdersSheet.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "support/GameTest.h"
#include "support/Worksheet.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::EndsWith;
using testing::StartsWith;

namespace {

class BalanceManagerTest : public GameTest {
protected:
    BalanceManager& Start(std::string_view edition = PREMIUM) {
        // Written before the game starts, so that it is there when the sheets are read. The two
        // empty cells of critterShowTime serve the tests of the fallback.
        WriteContent("resources/GameSheets/main/Balance.json", Worksheet(R"(
            #parameter            | #easy | #medium | #hard | #f2p
            satisfactionDropSpeed | 0.5   | 1       | 2     | 4
            critterShowTime       | 7     | 6       |       |)"));
        StartGame(edition);
        C::IF_DEBUG_MODE = true;
        return *M::BM();
    }
};

TEST_F(BalanceManagerTest, TakesEachValueFromItsSource) {
    BalanceManager& balance = Start();
    const std::pair<float, float> speedAndShowTime[] = {{.5f, 7}, {1, 6}, {2, 6}, {1, 6}};  // the empty cell keeps 6
    // Difficulty 3 gives the medium values 1 and 6 in this edition, not the 4 of the f2p column.
    for (int difficulty = 0; difficulty < 4; ++difficulty) {
        M::PP()->SetCurrentDifficulty(difficulty);
        balance.Init();
        EXPECT_EQ(std::pair(balance.satisfactionDropSpeed, balance.critterShowTime), speedAndShowTime[difficulty]);
    }
    // These names have no row in the sheet above. The first is even kept under another name,
    // customerEatTime, in the master values.
    EXPECT_EQ(balance.GetValue("tableEatTime", ""), M::MM()->masterValuesSheet->GetValue("customerEatTime"));
    EXPECT_EQ(balance.GetValue("boatAwayTime", ""), BalanceConfig::Current()->boatAwayTime);
    EXPECT_GT(balance.GetValue("scorePerHeart", ""), 0);
    EXPECT_EQ(balance.GetValue("simpleServiceThinkTime", ""), 0);
}

TEST_F(BalanceManagerTest, FreeToPlayFallsBackOnMedium) {
    BalanceManager& balance = Start(FREE_TO_PLAY);
    balance.Init();
    EXPECT_EQ(balance.satisfactionDropSpeed, 4);
    EXPECT_EQ(balance.critterShowTime, 6);
    // The header is row 1, so critterShowTime is row 3. The missing cell is reported although
    // medium's 6 stands in for it.
    EXPECT_THAT(TakeErrors(), ElementsAre(AllOf(StartsWith("Couldn't read F2P parameter critterShowTime "),
                                                EndsWith("[MainDocument/Balance, row 3]"))));
}

TEST_F(BalanceManagerTest, AddsFirstAndMultipliesOnce) {
    BalanceManager& balance = Start();
    const struct {
        bool allMultiplies, objectMultiplies;
        float forTheOven, forOthers;
    } cases[] = {{false, false, 5.5f, 2.5f}, {true, false, 2.5f, 1}, {false, true, 7.5f, 2.5f}, {true, true, 1, 1}};
    // The base is 2. With both adding, the oven gets 2 + 0.5 + 3 = 5.5. If one of them multiplies,
    // the other is added first: (2 + 3) * 0.5 = 2.5 or (2 + 0.5) * 3 = 7.5. If both multiply, just
    // the common factor counts: 2 * 0.5 = 1.
    for (const auto& [allMultiplies, objectMultiplies, forTheOven, forOthers] : cases) {
        balance.Init();
        balance.AddModifierToAllObjects("cookingTime", .5f, allMultiplies);
        // A second modifier for all objects changes nothing: the pan would otherwise get 102.5 in
        // the first case.
        balance.AddModifierToAllObjects("cookingTime", 100, false);
        balance.AddObjectModifier("cookingTime@Oven", 3, objectMultiplies);
        EXPECT_EQ(balance.GetValue("cookingTime", "Oven", 2), forTheOven);
        EXPECT_EQ(balance.GetValue("cookingTime", "Pan", 2), forOthers);
    }
    // An empty object name asks for the modifier of all objects. The pan has none of its own,
    // although the common one changes its value.
    EXPECT_TRUE(balance.UpgradeModifierExists(Parameter::cookingTime, ""));
    EXPECT_TRUE(balance.UpgradeModifierExists(Parameter::cookingTime, "Oven"));
    EXPECT_FALSE(balance.UpgradeModifierExists(Parameter::cookingTime, "Pan"));
}

TEST_F(BalanceManagerTest, LevelModifiersEndWithTheirLevel) {
    BalanceManager& balance = Start();
    M::PP()->SetCurrentDifficulty(C::MEDIUM_DIFFICULTY);
    balance.Init();
    const float scorePerHeart = balance.scorePerHeart;
    // The part before the @ names the parameter, the part after it the object.
    const BalanceManager::Modifiers modifiers{{"satisfactionDropSpeed", .25f}, {"scorePerHeart", 1}, {"tip@Bar", 3}};
    balance.SetModifiers(modifiers);
    // The second call begins again from the row's 1, so the speed is 1 + 0.25 and not 1.5.
    balance.SetModifiers(modifiers);
    EXPECT_EQ(balance.satisfactionDropSpeed, 1.25f);
    EXPECT_EQ(balance.scorePerHeart, scorePerHeart + 2);  // it has no Balance row to begin again from
    EXPECT_EQ(balance.GetValue("tip", "Bar"), 3);

    balance.Init();
    // Init removes what the level added, for the plain values as well as for the bar's.
    EXPECT_EQ(balance.satisfactionDropSpeed, 1);
    EXPECT_EQ(balance.scorePerHeart, scorePerHeart);
    EXPECT_EQ(balance.GetValue("tip", "Bar"), 0);
}

TEST_F(BalanceManagerTest, GuestsAndItemsWithoutOwnValuesTakeTheCommonOnes) {
    BalanceManager& balance = Start();
    balance.Init();
    // Without any customer sheet, guests fall back on the common time.
    M::MM()->customerSheet.reset();
    EXPECT_EQ(balance.GetThinkingTime("Postie"), balance.thinkTime);

    M::MM()->customerSheet = std::make_shared<CustomerSheet>(
        Worksheet("#object | #thinkingTime | #satisfactionDropSpeed | #1 \n Postie | 99 | 98"), "1", "Customers");
    EXPECT_EQ(balance.GetThinkingTime("Postie"), 99);
    EXPECT_EQ(balance.GetSatisfactionDropSpeed("Postie"), 98);
    // The sheet has no row for the baker, which has the same effect as having no sheet.
    EXPECT_EQ(balance.GetSatisfactionDropSpeed("Baker"), balance.satisfactionDropSpeed);

    balance.scorePerItem = 7.9f;
    const OrdersSheet orders(Worksheet("#object | #points | #1 \n Tea | 12 \n Bun"), "1", "Orders");
    EXPECT_EQ(orders.GetPointsForItem("Tea"), 12);
    // The bun has no points of its own and takes the common 7.9, cut down to 7 rather than
    // rounded.
    EXPECT_EQ(orders.GetPointsForItem("Bun"), 7);
}

}  // namespace
