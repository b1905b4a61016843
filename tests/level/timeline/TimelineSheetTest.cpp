/*
 * Checks how a worksheet's text becomes rows, how the name of a place becomes a position, and
 * which condition cells let a row play. The first two tests call the parser directly and need no
 * game. The last one starts a game, since its answers depend on the edition and the difficulty set
 * there.
 */
#include "level/timeline/TimelineSheet.h"

#include "data/profile/PlayerProfile.h"
#include "data/sheets/SheetReader.h"
#include "support/GameTest.h"
#include "support/Worksheet.h"

using testing::ElementsAre;

TEST(TimelineSheetTest, ReadsCellsWhateverTheirSpacingAndOrder) {
    TimelineSheet sheet;
    SheetReader::LoadSheet(Worksheet(R"(
        #delay | notes | #actor           | #event     | #duration
        1.5    | hello | #a  Odo   #b Pia | ~...ACT... | soon
        )"),
                           sheet);
    ASSERT_EQ(sheet.data.size(), 1u);
    TimelineSheet::Row& row = sheet.data[0];
    EXPECT_EQ(row.Keyword(), "ACT");
    EXPECT_TRUE(row.JoinsPrevious() && row.JoinsNext());
    EXPECT_EQ(row.delay, 1.5f);
    EXPECT_EQ(row.duration, -1);
    // Of the two tags the later one is returned, and neither is left among the actors checked
    // next.
    EXPECT_EQ(row.TakeCustomerId(), "#b");
    EXPECT_THAT(row.actors, ElementsAre("Odo", "Pia"));
    EXPECT_EQ(row.LastArg(), "");
}

TEST(TimelineSheetTest, ReadsPlacesOnTheGrid) {
    // A cell is 1.2 units wide and high: N20 lies 13 columns and 19 rows from A1, at 0.6, 0. The
    // offset counts hundredths with y pointing down, so 40:-20 adds 0.4 and 0.2, while z is taken
    // as it is.
    const std::pair<std::string_view, Vec3> places[] = {
        {"", {-15.6f, 23.4f, 0}}, {"A1", {-15, 22.8f, 0}},       {"z26", {15, -7.2f, 0}},
        {"A27", {-15, -8.4f, 0}}, {"N20+(40:-20)", {1, .2f, 0}}, {"N20+(0:0:2.5)+ignored", {.6f, 0, 2.5f}},
    };
    for (const auto& [text, expected] : places) {
        const auto place = TimelineSheet::TryParseLocation(text);
        ASSERT_TRUE(place) << text;
        EXPECT_NEAR(place->x, expected.x, 1e-4) << text;
        EXPECT_NEAR(place->y, expected.y, 1e-4) << text;
        EXPECT_EQ(place->z, expected.z) << text;
    }
    for (const auto text :
         {"Door", "A", "5", "AA1", "A-1", "A99999999999", "A1+", "A1+(1)", "A1+(1.5:2)", "A1+(1:2:x)"})
        EXPECT_FALSE(TimelineSheet::TryParseLocation(text)) << text;
}

using RowConditionTest = GameTest;

TEST_F(RowConditionTest, OneThatHoldsIsEnough) {
    StartGame(PREMIUM);
    M::PP()->SetCurrentDifficulty(C::MEDIUM_DIFFICULTY);
    const auto holds = [](std::string_view cell) { return TimelineSheet::AnyEventConditionMet(SplitWords(cell)); };
    // Within one diff() a single fitting difficulty is enough, but a named edition has to fit as
    // well: diff(e,m,f2p) fails here although m fits. Between the words of a cell one that holds
    // is enough.
    for (const auto cell : {"", "diff()", "diff(e,m)", "diff(E)", "diff(premium)", "diff(h) diff(m,premium)"})
        EXPECT_TRUE(holds(cell)) << cell;
    for (const auto cell : {"diff(e)", "diff(e,m,f2p)", "diff(f2p,premium)", "level(m)", "diff", "diff)m("})
        EXPECT_FALSE(holds(cell)) << cell;
}
