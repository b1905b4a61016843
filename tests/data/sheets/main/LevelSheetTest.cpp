/*
 * Checks how level and chapter rows are read in the premium and the free-to-play edition. The
 * fixture starts as premium, and a test sets the flag before it reads the table again, because the
 * edition decides which rows are kept and which columns count. Level builds a full row from a few
 * varied cells and a fixed rest, and Numbered turns the sheet into lines that can be compared.
 */
#include "data/sheets/main/LevelSheet.h"

#include "data/sheets/SheetTest.h"
#include "data/sheets/main/ChapterSheet.h"

using testing::ElementsAre;

namespace {

// The cells that the tests vary come first; the type is last, so that a row can end before it.
const std::string HEADER =
    "#level | #debug | #replayable | #E | #M | #H | #S2H | #DE | #DM | #DH | #S1E | #S2E | #S3E | #S1M | #S2M | #S3M |"
    "#S1H | #S3H | #SR | #enviroLabel | #enviroBefore | #enviroAfter | #storyDocument | #gameplayDocument | #type \n";
// The star cells spell their own place: the first digit is the star from 1, the second the
// difficulty from 0. "#S2E" is 20 and "#S3M" is 31, so a swapped column shows at once. "#S2H" is
// among the varied cells and is normally 22.
const std::string REST = "| 1 | 2 | 3 | 10 | 20 | 30 | 11 | 21 | 31 | 12 | 32 | 40 | label | a | b | story | play";

// The varied part has to fill six cells, "#debug" to "#S2H", which takes five bars. One bar more
// or less would shift the rest under the wrong headers.
std::string Level(std::string_view id, std::string_view type, std::string_view varied = "| | | | | 22") {
    return Concat(id, "|", varied, REST, "|", type, "\n");
}

LevelSheet ReadLevels(const std::string& table) { return {Worksheet(table), "Doc/Levels"}; }

// Takes a copy, since LoadLevelNumbers writes the order and the number into the rows.
std::vector<std::string> Numbered(LevelSheet sheet) {
    sheet.LoadLevelNumbers();
    std::vector<std::string> lines;
    for (const auto& [id, row] : sheet.rows)
        lines.push_back(Concat(id, " ", row.type, " order ", row.levelOrder, " number ", row.levelNumber));
    return lines;
}

using LevelSheetTest = SheetTest;

// The order counts within a type and the number runs across types, so 4_1 is the first ML but the
// second level. The CS row gets order 0 and number -1 and uses up neither count. A blank or absent
// type reads as TM, and a debug cell with just a space does not hide 4_1. In free-to-play 1_1a
// joins in and moves the later numbers up by one.
TEST_F(LevelSheetTest, NumbersOnlyTheLevelsOfTheEdition) {
    const std::string table = HEADER + Level("0_1", "CS") + Level("1_1", "") + Level("1_1a", "TM") +
                              Level("1_9", "TM", "hidden | | | | |") + Level("4_1", "ML", "~ | | | | |") +
                              "1_2 | | | | | |" + REST + "\n" + Level("1_13", "MP");
    EXPECT_THAT(Numbered(ReadLevels(table)),
                ElementsAre("0_1 CS order 0 number -1", "1_1 TM order 1 number 1", "4_1 ML order 1 number 2",
                            "1_2 TM order 2 number 3", "1_13 MP order 1 number 4"));

    C::IF_ENABLE_FREE_TO_PLAY = true;
    EXPECT_THAT(Numbered(ReadLevels(table)),
                ElementsAre("0_1 CS order 0 number -1", "1_1 TM order 1 number 1", "1_1a TM order 2 number 2",
                            "4_1 ML order 1 number 3", "1_2 TM order 3 number 4", "1_13 MP order 1 number 5"));
}

TEST_F(LevelSheetTest, OnlyFreeToPlayReadsItsColumns) {
    const std::string table = HEADER + Level("1_1", "TM", "| | C | CO | | 22");
    const LevelSheetData premium = ReadLevels(table).rows.Get("1_1");
    // Premium does not look at these cells: "#replayable" is blank and "#H" has no C, yet the
    // answers are yes. Its currency is 1 where "#DH" says 3.
    EXPECT_TRUE(premium.IsReplayable() && premium.HasCritter(3) && premium.HasObjectiveOnDifficulty(0));
    EXPECT_EQ(premium.GetObjectiveUnlockDificultyLevel(), -1);
    EXPECT_EQ(premium.GetPremiumCurrencyForDifficulty(2), 1);
    EXPECT_EQ(premium.starReplayable, "");
    for (int star = 0; star < 3; ++star)
        for (int difficulty = 0; difficulty < 3; ++difficulty)
            EXPECT_EQ(premium.Star(star, difficulty), Concat(star + 1, difficulty));

    C::IF_ENABLE_FREE_TO_PLAY = true;
    const LevelSheetData level = ReadLevels(table).rows.Get("1_1");
    // C under "#E" and CO under "#M" give critters on 0 and 1 and the objective on 1. Difficulty 3
    // lies past the last one and has no critter, objective or currency.
    for (int difficulty = 0; difficulty <= 3; ++difficulty) {
        EXPECT_EQ(level.HasCritter(difficulty), difficulty <= 1);
        EXPECT_EQ(level.HasObjectiveOnDifficulty(difficulty), difficulty == 1);
        EXPECT_EQ(level.GetPremiumCurrencyForDifficulty(difficulty), difficulty < 3 ? difficulty + 1 : 0);
    }
    EXPECT_FALSE(level.IsReplayable());
    EXPECT_EQ(level.GetObjectiveUnlockDificultyLevel(), 1);
    EXPECT_EQ(level.starReplayable, "40");
}

// A row that ends too early is dropped with an error. The second row has the letter O in its
// number; that is reported too, but the level stays.
TEST_F(LevelSheetTest, AShortRowIsLeftOutButABrokenNumberCostsNoLevel) {
    const auto sheet = ReadLevels(HEADER + "1_1 | | |\n" + Level("1_2", "TM", "| | | | | 2O0"));
    EXPECT_THAT(sheet.rows.Keys(), ElementsAre("1_2"));
    EXPECT_THAT(TakeErrors(),
                ElementsAre("Couldn't read LevelSheet row (2): it ends before the column \"#enviroLabel\" [Doc/Levels]",
                            "Doc/Levels: Row 3 needs a whole number under #S2H, not \"2O0\""));
}

// What a missing column costs depends on the edition. "#DE" is not missed in premium but fails the
// rows in free-to-play, "#SR" is reported in both but fails them in free-to-play alone, and
// "#debug" can be absent unnoticed.
TEST_F(LevelSheetTest, AMissingColumnIsToldOnceWhereItMatters) {
    const struct {
        const char* column;
        bool isFreeToPlay, isReported, failsRows;
    } cases[] = {
        {"#S1E", false, true, true}, {"#type", false, true, true},   {"#SR", false, true, false},
        {"#SR", true, true, true},   {"#DE", false, false, false},   {"#DE", true, true, true},
        {"#E", true, true, true},    {"#debug", true, false, false},
    };
    for (const auto& [column, isFreeToPlay, isReported, failsRows] : cases) {
        SCOPED_TRACE(column);
        C::IF_ENABLE_FREE_TO_PLAY = isFreeToPlay;
        EXPECT_EQ(ReadLevels(ReplaceAll(HEADER, column, "note") + Level("1_1", "TM")).rows.empty(), failsRows);
        std::vector<std::string> expected;
        if (isReported) expected.push_back(Concat("Doc/Levels: Missing column ", Quoted(column), " in row 1"));
        EXPECT_EQ(TakeErrors(), expected);
    }
}

// The second cafe row replaces the first but keeps its place before inn. The intro has no episode,
// so the first episode name comes from cafe. Premium leaves 1_1a out of the list.
TEST_F(LevelSheetTest, ChaptersListTheLevelsOfTheirEdition) {
    const std::string document = Worksheet(R"(
        #name | #episode  | #map | #flags | #mainScene | #gameplayDocument | #storyDocument | #levels
        intro |           | l_0  |        | 00         | play              | story
        cafe  | episode_9 | l_1  |        | 1_old      | play              | story          | 1_9
        inn   | episode_2 | l_2  | ML     | 2_inn      | play              | story          | 2_1
        cafe  | episode_1 | l_1  |        | 1_cafe     | play              | story          | 1_1  1_1a 1_2)");
    const ChapterSheet premium(document, "Doc/Chapters");
    EXPECT_THAT(premium.rows.Keys(), ElementsAre("intro", "cafe", "inn"));
    EXPECT_EQ(premium.GetFirstEpisodeName(), "episode_1");
    EXPECT_THAT(premium.rows.Get("cafe").levels, ElementsAre("1_1", "1_2"));

    C::IF_ENABLE_FREE_TO_PLAY = true;
    EXPECT_THAT(ChapterSheet(document, "Doc/Chapters").rows.Get("cafe").levels, ElementsAre("1_1", "1_1a", "1_2"));
}

}  // namespace
