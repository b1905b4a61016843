/*
 * Checks how points come about: what a guest pays, which bonuses are added, and when the stars are
 * reached. The tests either play a visit through or call the gameplay's scoring directly, with
 * balance values set so that the sums can be followed by hand. Listen records stars and bonuses in
 * one list, so their order counts as well as their amounts. Told empties that list, so each check
 * covers only what came after the one before.
 */
#include "data/balance/BalanceManager.h"
#include "data/profile/LevelData.h"
#include "level/BoosterManager.h"
#include "support/PlaceTest.h"
#include "world/customers/Customer.h"
#include "world/items/Item.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/stations/InteractionType.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ScoreTest : public PlaceTest {
protected:
    void Listen() {
        M::EM()->StarReached.Subscribe(&listener, [this](int star) { _told.push_back(Concat("star ", star)); });
        M::EM()->BonusEarned.Subscribe(&listener, [this](BonusType type, int, int points) {
            _told.push_back(Concat(EnumName(type), ' ', points));
        });
    }
    std::vector<std::string> Told() { return std::exchange(_told, {}); }
    static void Earn(int points) { Gameplay().AddScore(points, nullptr, true); }

private:
    std::vector<std::string> _told;
};

TEST_F(ScoreTest, AGuestIsWorthItsOrdersItsTipsAndItsHearts) {
    WriteTable("yard/Orders", "#object | #points | #arg | #1\nTea | 10 | x | a\nBun | 5 | x | a\nPie | 8 | x | a");
    things = R"({"name": "Pie", "Item": {}})";
    // The & starts a second order. Tea and Bun make 10 + 5 = 15, and Pie as the next in the
    // sequence is worth 8 * 1.5 = 12.
    Open("ORDER | Baker | Tea Bun & Pie | Table1");
    Customer& guest = AwaitOrderAt("Table1");
    M::BM()->scorePerHeart = 10;
    M::BM()->orderSequenceScoreMultiplierIncrement = .5f;

    // Two whole hearts add 20, and what is left of a third adds 6 at .4 and 10 at .95. Without
    // hearts only the orders count.
    const std::pair<float, int> WORTH_BY_HEARTS[] = {
        {2.4f, 15 + 12 + 20 + 6}, {2.95f, 15 + 12 + 20 + 10}, {0, 15 + 12}};
    for (const auto& [hearts, worth] : WORTH_BY_HEARTS) {
        guest.satisfaction = hearts;
        EXPECT_EQ(MinigameTimeManagement::GetCustomerValue(guest), worth) << hearts;
    }
    // Satisfaction is still 0 from the last round, so only the tip is added, and 3.9 counts as 3.
    M::BM()->AddObjectModifier("extraTipForItem@Pie", 3.9f, false);
    EXPECT_EQ(MinigameTimeManagement::GetCustomerValue(guest), 15 + 12 + 3);
}

TEST_F(ScoreTest, AWholeVisitAddsUpAndEndsWithAllClean) {
    Start("INIT_PC... | Mara\nORDER | Baker | Tea Bun | Table1\nENDLEVEL | | | | 20");
    M::BM()->scorePerHeart = 0;
    M::BM()->scorePerClean = 4;
    Listen();
    // Both items are fetched before the guest has ordered, so he can be served at once and the
    // quick bonus is earned.
    Work({"Tea", "Bun"});
    AwaitOrderAt("Table1");
    Work({"Table1"});
    EXPECT_THAT(Told(), testing::UnorderedElementsAre("FullOrder 10", "QuickService 5"));

    AwaitPayer();
    Work({"Till"});
    EXPECT_EQ(Gameplay().score, 15 + 10 + 15);
    Work({"Table1"});
    // 40 points, 4 for the cleaning and 25 for the bonus make 69, short of the first star. The
    // best score is kept although the level is lost.
    EXPECT_FALSE(AwaitResult());
    EXPECT_THAT(Told(), ElementsAre("AllClean 25"));
    EXPECT_EQ(Gameplay().score, 40 + 4 + 25);
    EXPECT_EQ(M::PP()->GetLevelData(LEVEL)->bestScore, 69);
}

TEST_F(ScoreTest, AllCleanNeedsACleaningAndNoDirtLeft) {
    Boot();
    Listen();
    // The first round has no cleaning and the second has one but leaves a dirty table, so neither
    // earns the bonus. The dirt is gone by the end, which must not count in its favour.
    for (const bool cleaned : {false, true}) {
        Start("INIT_PC... | Mara\nENDLEVEL | | | | 1");
        if (cleaned) Gameplay().SetCleaningFlag();
        if (cleaned) Part<OrderTarget>("Table2").SetDirty(true);
        AwaitResult();
        EXPECT_THAT(Told(), IsEmpty());
        EXPECT_FALSE(Part<OrderTarget>("Table2").isDirty);
    }
}

TEST_F(ScoreTest, OnlyServicesAndCleaningsInARowEarnABonus) {
    Open();
    Listen();
    using enum InteractionType;
    // The second Cleaning earns 7, the second Service 7 and the third 12. Checkouts earn nothing
    // and break the row, so the last Service starts a new one. That makes 26 in all.
    for (const InteractionType type : {Cleaning, Cleaning, Service, Service, Service, Checkout, Checkout, Service}) {
        Gameplay().CheckInteractionSeries(type);
        Gameplay().CheckSeriesBonus(type);
    }
    Gameplay().CheckSeriesBonus(Cleaning);  // of no series that has begun
    EXPECT_THAT(Told(), ElementsAre("InARow 7", "InARow 7", "InARow 12"));
    EXPECT_EQ(Gameplay().score, 26);
}

TEST_F(ScoreTest, OneGainReachesSeveralPremiumStarsInOrder) {
    Open();
    Listen();
    Earn(99);
    EXPECT_FALSE(M::LM()->IsLevelCompleted());
    // From 99 to 200 both marks are passed in one step, and each star must be told, the lower one
    // first. Of the two large gains after it, only the first has a star left to reach.
    Earn(101);
    EXPECT_THAT(Told(), ElementsAre("star 1", "star 2"));
    EXPECT_TRUE(M::LM()->IsLevelCompleted());
    Earn(1000);
    Earn(1000);
    EXPECT_THAT(Told(), ElementsAre("star 3"));
}

// The bonus comes before the verdict, and once, however many levels were played before.
TEST_F(ScoreTest, FreeToPlayHasOneGoalWhichAllCleanCanReach) {
    edition = FREE_TO_PLAY;
    Open();
    // A second level after Open, so that anything still subscribed from the first would show up as
    // a doubled bonus.
    Start("INIT_PC... | Mara\nENDLEVEL | | | | 1");
    Listen();
    Earn(280);
    EXPECT_THAT(Told(), IsEmpty());
    EXPECT_FALSE(M::LM()->IsLevelCompleted());

    Gameplay().SetCleaningFlag();
    EXPECT_TRUE(AwaitResult());
    // 280 + 25 passes the one goal at 300. The star is told first because the points are added
    // before the bonus is announced.
    EXPECT_THAT(Told(), ElementsAre("star 3", "AllClean 25"));
    EXPECT_EQ(Gameplay().starsReached, 3);
}

}  // namespace
