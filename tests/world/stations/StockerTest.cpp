/*
 * Stock counts are changed by rules, by operatives, by a minigame and directly, and the resulting
 * count or its display is compared with a table of cases. Names such as >Tea tell a stocker or
 * maker what it gives or fills. The last test needs no kitchen: it loads a single object and runs
 * a stock condition through every count from 0 to 4.
 */
#include "engine/graphics/SpriteRenderer.h"
#include "support/KitchenTest.h"
#include "ui/UIManager.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/ServiceCondition.h"
#include "world/stations/Stocker.h"

using StockerTest = KitchenTest;

TEST_F(StockerTest, FillsItselfByItsRule) {
    const struct {
        const char *rule, *gives;
        int from, to;
    } cases[] = {
        {"None", "Jam", 0, 0},
        {"WhenNotFull", "Jam", 1, 3},
        {"WhenNotFull", "Jam", 4, 5},
        {"WhenEmpty", "Jam", 0, 1},
        {"WhenEmpty", "Jam", 1, 1},
        {"WhenEmptyAndNotInTray", "Bun", 0, 0},
        {"WhenEmptyAndNotInTray", "Tea", 0, 1},
        {"WhenEmptyAndNotInTrayAndNeverDelivered", "Tea", 0, 0},
        {"WhenEmptyAndNotInTrayAndNeverDelivered", "Jam", 0, 1},
        {"Destock", "Jam", 0, 0},
        {"Destock", "Jam", 1, 3},
    };
    AddItem("Jam");
    for (size_t i = 0; i < std::size(cases); ++i)
        AddStocker(Concat("Stock", i), Concat(">", cases[i].gives),
                   Concat(R"("initialCount": 5, "autoRestockDelay": 2, "autoRestockType": ")", cases[i].rule, "\""));
    Open("ORDER | Baker | Tea | Table1");
    AwaitOrderAt("Table1");
    // Serving Tea leaves Bun on the tray, which sets up the tray rules: Bun is still carried, Tea
    // was delivered and is no longer carried, and Jam is neither.
    Carry("Tea Bun");
    Work({"Table1"});

    // The stocks start full at 5 and are lowered to the row's count only now, after the delivery,
    // so that the rules start from a known state.
    for (size_t i = 0; i < std::size(cases); ++i) Part<Stocker>(Concat("Stock", i)).Decrement(5 - cases[i].from);
    // Five seconds with a delay of 2 allow two restocks: WhenNotFull goes from 1 to 3, and from 4
    // it stops at 5. WhenEmpty stops after one, as the stock is then no longer empty.
    StepSeconds(5);
    for (size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(Part<Stocker>(Concat("Stock", i)).Count(), cases[i].to) << cases[i].rule << " from " << cases[i].from;
}

TEST_F(StockerTest, AnOperativeFillsItToTheTop) {
    AddItem("Jam");
    AddStocker("Shelf", ">Jam", R"("initialCount": 0, "incrementValue": 2, "autoScheduleRestock": true)");
    AddMaker("Pantry", ">Shelf");
    Open();

    Work({"Pantry", "Tea"});  // with another job lined up, it does not stay
    EXPECT_EQ(Part<Stocker>("Shelf").Count(), 2);
    // With nothing else to do, the operative goes on from 2 to 4 and then to 5, where the last
    // step of 2 is cut short.
    Work({"Pantry"});
    EXPECT_EQ(Part<Stocker>("Shelf").Count(), 5);
}

TEST_F(StockerTest, ABucketIsEmptiedForAsLongAsItHoldsAnything) {
    AddStocker("Bucket", ">Bucket", R"("incrementValue": 2, "autoRestockType": "Destock", "autoRestockDelay": 999)");
    AddStocker("Tub", ">Tub", R"("autoRestockType": "Destock", "autoRestockDelay": 999, "emptiedAtOnce": true)");
    Open();
    Work({"Tub"});
    EXPECT_EQ(Part<Stocker>("Tub").Count(), 0);
    Stocker& bucket = Part<Stocker>("Bucket");
    bucket.SetCounter(bucket.maxCount);
    // Each visit takes 2 from the full 5, giving 3 and 1; the next stops at 0 instead of going
    // below, and the one after that is refused. The delay of 999 keeps the stock from changing by
    // itself meanwhile.
    for (const auto& [left, refused] : {std::pair{3, false}, {1, false}, {0, false}, {0, true}}) {
        Work({"Bucket"});
        EXPECT_EQ(bucket.Count(), left);
        EXPECT_EQ(Refused("Bucket"), refused);
    }
    EXPECT_EQ(Tray(), "");
}

TEST_F(StockerTest, AMinigameSaysWhatEachRestockBringsFromThenOn) {
    things += R"({"name": "Puzzle", "Minigame": {}},)";
    AddStocker("Shelf", ">Tea", R"("initialCount": 0)");
    AddMaker("Board", ">Shelf",
             R"("MinigameLauncher": {"minigame": "Puzzle", "minigameType": "restockBasedMinigame"})");
    Open();
    Tap("Board");
    Await("the game", [] { return At<Minigame>("Puzzle").IsActive(); });
    At<Minigame>("Puzzle").OnMinigameFinish(false);
    Stocker& shelf = Part<Stocker>("Shelf");
    EXPECT_EQ(shelf.Count(), 3);
    shelf.Decrement(2);
    // The shelf is at 1 here. A plain Increment must now bring the 3 that the game set, which
    // makes 4.
    shelf.Increment();
    EXPECT_EQ(shelf.Count(), 4) << "and each later one";
}

TEST_F(StockerTest, ShowsItsCountByBadgeOrByPictures) {
    Add("Shelf", "Stocker", R"("Stocker": {"visibleWhenEmpty": false, "initialCount": 9})");
    Add("Pot", "Stocker", R"("with": {"Counter": {"StockerCounter": {"images": ["Dry", "Low", null, "High"]}}},
        "children": [{"name": "Dry"}, {"name": "Low"}, {"name": "High"}])");
    Open();

    Stocker& shelf = Part<Stocker>("Shelf");
    // A count of 9 shows the badge for 5, and -3 below shows the one for 0, so the display is held
    // at both ends.
    EXPECT_EQ(At<SpriteRenderer>("Shelf/Counter").sprite, M::UI()->StockerCounterSprites()->at(5));
    shelf.SetCounter(-3);
    EXPECT_EQ(At<SpriteRenderer>("Shelf/Counter").sprite, M::UI()->StockerCounterSprites()->at(0));
    EXPECT_FALSE(At<SpriteRenderer>("Shelf").IsEnabled());

    // The list has a gap at index 2, where Low must go on showing, and ends at index 3, so a count
    // of 5 takes the last picture, High.
    for (const auto& [count, picture] : {std::pair{0, "Dry"}, {1, "Low"}, {2, "Low"}, {5, "High"}}) {
        Part<Stocker>("Pot").SetCounter(count);
        for (const std::string name : {"Dry", "Low", "High"})
            EXPECT_EQ(At("Pot/" + name).IsActiveSelf(), name == picture) << count;
    }
}

TEST_F(StockerTest, ItsLastPieceDoesNotComeBackIntoSightAfterTheWork) {
    AddStocker("Shelf", ">Tea", R"("initialCount": 1, "visibleWhenEmpty": false)");
    Open();
    // Hiding during work means showing again afterwards, which must not override visibleWhenEmpty
    // now that the single piece is gone.
    Part<OperativeTarget>("Shelf").hideWhileWorking = true;
    Work({"Shelf"});
    EXPECT_FALSE(At<SpriteRenderer>("Shelf").IsEnabled());
}

using ServiceConditionTest = EngineTest;

TEST_F(ServiceConditionTest, ComparesTheStock) {
    LoadScene(
        R"([{"name": "Shelf", "Stocker": {"maxCount": 4}, "ServiceConditionStocker": {"stocker": ".", "targetCount": 2}}])");
    auto& condition = At<ServiceConditionStocker>("Shelf");
    using enum StockCondition;
    const std::pair<StockCondition, const char*> cases[] = {
        {Empty, "0"},
        {Full, "4"},
        {EqualsTargetCount, "2"},
        {GreaterThanTargetCount, "34"},
        {LessThanTargetCount, "01"},
        {NotEmpty, "1234"},
        {NotFull, "0123"},
        {NotEqualsTargetCount, "0134"},
        {NotGreaterThanTargetCount, "012"},
        {NotLessThanTargetCount, "234"},
    };
    for (const auto& [type, expected] : cases) {
        condition.conditionType = type;
        // Collects the counts at which the condition holds, one digit apiece. With a target of 2,
        // GreaterThanTargetCount is met at 3 and 4 and gives 34; Full is met at the maximum of 4
        // alone.
        std::string metAt;
        for (int count = 0; count <= 4; ++count) {
            condition.stocker->SetCounter(count);
            if (condition.CheckIfMet()) metAt += std::to_string(count);
        }
        EXPECT_EQ(metAt, expected) << EnumName(type);
    }
}
