/*
 * Checks the sheets that hold one column per level, from small tables and a level name. A blank
 * cell under the level switches the object off, other cells name a state, a number or weighted
 * groups, and the sheets differ in what they assume when the column is missing. Several tests also
 * pin the messages, whose row numbers count the header as row 1.
 */
#include "data/sheets/SheetTest.h"
#include "data/sheets/level/CritterSheet.h"
#include "data/sheets/level/CustomerSheet.h"
#include "data/sheets/level/LevelModifiersSheet.h"
#include "data/sheets/level/OrderSheet.h"
#include "data/sheets/level/OrderTargetsSheet.h"
#include "data/sheets/level/OrdersSheet.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

using PerLevelSheetTest = SheetTest;

// "#4" is the start of "#4b", so a lookup by prefix would take the wrong column. Stall ends before
// "#4b" and Bench holds just a space there; both count as blank. Boat and Room differ in letter
// case and padding but are locked alike.
const std::string OBJECTS = Worksheet(R"(
    #object | #4 | #4b
    Table   |    | x
    Boat    | x  | ~L
    Room    | x  | l
    Bench   | x  | ~
    Stall   | x)");

TEST_F(PerLevelSheetTest, ReadsTheColumnOfItsLevel) {
    const OrderTargetsSheet targets(OBJECTS, "4b");
    EXPECT_THAT(targets.Disabled(), ElementsAre("Bench", "Stall"));
    EXPECT_THAT(targets.Locked(), ElementsAre("Boat", "Room"));
    // For critters a locked object still counts as enabled, so Boat and Room are listed along with
    // Table.
    EXPECT_THAT(CritterSheet(OBJECTS, "4b").Enabled(), ElementsAre("Table", "Boat", "Room"));
}

// An empty list means opposite things here: no order target is disabled, but no critter is
// enabled. Both follow from taking no row.
TEST_F(PerLevelSheetTest, WithoutThatColumnItSaysSoOnceAndTakesNoRow) {
    EXPECT_THAT(OrderTargetsSheet(OBJECTS, "5", "Doc/Targets").Disabled(), IsEmpty());
    EXPECT_THAT(CritterSheet(OBJECTS, "5", "Doc/Critter").Enabled(), IsEmpty());
    EXPECT_THAT(OrdersSheet(OBJECTS, "5", "Doc/Orders").Disabled(), IsEmpty());
    EXPECT_THAT(TakeWarnings(),
                ElementsAre("Could not read Order Target data for level: #5. Using default: all enabled. [Doc/Targets]",
                            "Could not read Critter data for level: #5. Using default: all disabled. [Doc/Critter]",
                            "Could not read Doc/Orders. Groups will not work, only direct names! [no column #5]"));

    // A missing "#modifier" is an error and not a warning.
    EXPECT_THAT(LevelModifiersSheet(OBJECTS, "4", "Doc/Modifiers").levelModifiers, IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre("Doc/Modifiers: Missing column \"#modifier\" in row 1"));
}

// "1,5" gives 15 here, unlike in MasterValues, where it gives 1.5. A blank value is passed over in
// silence, while "x" is reported and left out.
TEST_F(PerLevelSheetTest, ACommaInAModifierGroupsDigits) {
    const LevelModifiersSheet sheet(Worksheet("#modifier | #1 \n a | 1,5 \n b@Oven | -1.5 \n c | \n d | x"), "1", "M");
    EXPECT_THAT(sheet.levelModifiers, ElementsAre(Pair("a", 15), Pair("b@Oven", -1.5f)));
    EXPECT_THAT(TakeWarnings(), ElementsAre("Could not parse level modifier: x for level: #1 [M, row 5]"));
}

TEST_F(PerLevelSheetTest, OrdersFallIntoWeightedGroups) {
    const OrdersSheet orders(Worksheet(R"(
        #object | #points | #arg | #1 | #2
        Tea     | 10      |      | x  | 3*drink any 100%drink
        Cocoa   | a lot   |      |    | 1.0*drink
        Bun     |         | old  |    | any 7
        Cake    | 25      |      | x
                | 99      |      |    | any)"),
                             "2", "Doc/Orders");
    // Tea enters "drink" with 3 and again with 100%, which is 1, and Cocoa with 1. Of the total of
    // 5 these are 0.6, 0.2 and 0.2. The entries are not merged, but GetAll lists Tea once.
    EXPECT_EQ(orders.macros.Get("drink").Description(), "(0.6*Tea 0.2*Tea 0.2*Cocoa)");
    EXPECT_THAT(orders.GetAll("drink"), ElementsAre("Tea", "Cocoa"));
    EXPECT_THAT(orders.GetAll("any"), ElementsAre("Tea", "Bun"));
    // A name that is no group stands for itself, so callers can pass either.
    EXPECT_THAT(orders.GetAll("Cake"), ElementsAre("Cake"));
    EXPECT_EQ(orders.GetRandom("Cake"), "Cake");
    EXPECT_THAT(orders.Disabled(), ElementsAre("Cake"));
    // Tea has a mark under "#1" and Bun has "old" under "#arg", so neither is new. Cocoa's filled
    // "#points" cell does not count against it.
    EXPECT_THAT(orders.NewItems(), ElementsAre("Cocoa"));
    EXPECT_THAT(orders.pointsForObject, ElementsAre(Pair("Tea", 10), Pair("Cake", 25)));
    EXPECT_THAT(TakeErrors(),
                ElementsAre("Couldn't parse value a lot in Orders Sheet (row with object Cocoa) [Doc/Orders, row 3]",
                            "Doc/Orders: Row 4 needs a group under #2 after the weight \"7\""));

    int teas = 0;
    for (int i = 0; i < 2000; ++i) teas += orders.GetRandom("drink") == "Tea";
    // Tea's share is 0.8, so 1600 of 2000 draws are expected. The standard deviation is about 18,
    // which makes a chance miss of 80 very rare.
    EXPECT_NEAR(teas, 1600, 80);
}

TEST_F(PerLevelSheetTest, NothingIsNewInTheFirstTwoColumns) {
    EXPECT_THAT(ChanceSheet(Worksheet("note | #1 | #object \n | any | Tea"), "1", "C").NewItems(), IsEmpty());
    EXPECT_THAT(ChanceSheet(Worksheet("#object | #arg | #1 \n Tea | | any"), "1", "C").NewItems(), ElementsAre("Tea"));
}

// A pace is optional: a blank cell gives no value silently, an unreadable one gives no value and
// an error. Postie keeps his speed although he is blank under "#1".
TEST_F(PerLevelSheetTest, CustomersMayHaveTheirOwnPace) {
    const CustomerSheet customers(Worksheet(R"(
        #object | #satisfactionDropSpeed | #thinkingTime | #1
        Postie  | 0,25                   |               |
        Painter |                        | slow          | guest)"),
                                  "1", "Doc/Customers");
    EXPECT_EQ(customers.TryGetSatisfactionDropSpeed("Postie"), .25f);
    EXPECT_EQ(customers.TryGetThinkingTime("Postie"), std::nullopt);
    EXPECT_EQ(customers.TryGetThinkingTime("Painter"), std::nullopt);
    EXPECT_THAT(TakeErrors(), ElementsAre("Couldn't parse value slow in Customers Sheet (row with object Painter)"
                                          " [Doc/Customers, row 3]"));
}

TEST_F(PerLevelSheetTest, ThePlainOrderSheetKeepsWeightsAsWritten) {
    const OrderSheet orders(Worksheet("#order | #pc | #1 \n Tea | | 2*drink \n Cocoa | | drink \n Bun | |"), "1");
    // The weights stay 2 and 1 here instead of becoming shares of their total, as they do in
    // OrdersSheet.
    EXPECT_EQ(orders.Description(), "Macro 'drink':\n2*Tea\n1*Cocoa\n");
    EXPECT_THAT(orders.disabled, ElementsAre("Bun"));
}

}  // namespace
