/*
 * Checks the upgrades sheet and the balance sheet of upgrade kinds against a started free-to-play
 * game, which supplies the kinds, levels and episodes that the rows refer to. Calls count upgrade
 * levels from 0, while column names count from 1, so level 1 in a call belongs to "#costLevel2".
 */
#include "data/sheets/main/UpgradesSheet.h"

#include "data/sheets/main/UpgradesBalanceSheet.h"
#include "support/GameTest.h"
#include "support/Worksheet.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

namespace {

// With the game's own kinds, levels and episodes: "quick_cooker" has three levels of "cookingTime".
class UpgradesSheetTest : public GameTest {
protected:
    UpgradesSheetTest() {
        StartGame(FREE_TO_PLAY);
        C::IF_DEBUG_MODE = true;
        // Comes after the start, so that a test counts just the messages of its own sheets.
        DebugManager::Clean();
    }

    // Rows may end early: the three columns of affected objects come last and most tests leave
    // them out.
    static UpgradesSheet Read(const std::string& rows) {
        return {Worksheet("#uniqueId | #upgradeId | #locationNumber | #costLevel1 | #costLevel2 | #costLevel3 |"
                          "#unlockLevel | #upgradeDisplayName | #recommendationLevel2 | #episodeLevel3 |"
                          "#affectedObjectsLevel1 | #affectedObjectsLevel2 | #affectedObjectsLevel3 \n" +
                          rows),
                "Doc/Upgrades"};
    }
};

TEST_F(UpgradesSheetTest, CostsDecideTheHighestLevel) {
    const auto sheet = Read(R"(all    | quick_cooker | 1 | 100 | 250 | 400 | 1_1 | name | |
                               gap    | quick_cooker | 1 | 50  | 0   | 200 | 1_1 | name | |
                               free   | quick_cooker | 1 |     |     |     | 1_1 | name | |
                               broken | quick_cooker | 1 | 100 | 2S0 |     | 1_1 | name | |
                               odd    | time_travel  | 1 | 100 |     |     | 1_1 | name | |
                               short  | quick_cooker)");
    EXPECT_THAT(TakeErrors(), ElementsAre("Doc/Upgrades: Row 5 needs a whole number under #costLevel2, not \"2S0\"",
                                          StartsWith("Couldn't read UpgradeSheet row (7): ")));
    // The short row is told, but it does not enter errorLog.
    EXPECT_THAT(DebugManager::errorLog, Not(Contains(HasSubstr("row (7)"))));

    // The result is the number of costs above zero less one: "gap" has 50 and 200 and gives 1,
    // "free" has none and gives -1. An unreadable cost does not count, so "broken" gives 0. "odd"
    // has costs but a kind the game does not know, and "short" was dropped while reading; both
    // give -1 with an error.
    const std::pair<const char*, int> highest[] = {{"all", 2},    {"gap", 1},  {"free", -1},
                                                   {"broken", 0}, {"odd", -1}, {"short", -1}};
    for (const auto& [id, level] : highest) EXPECT_EQ(sheet.GetUpgradeMaxLevel(id), level) << id;
    EXPECT_THAT(TakeErrors(), ElementsAre(AllOf(HasSubstr("\"time_travel\""), EndsWith("[Doc/Upgrades, row 6]")),
                                          "Couldn't find short in Upgrades Sheet [Doc/Upgrades]"));

    EXPECT_EQ(sheet.GetUpgradeSheetData("all")->GetCost(1), 250);
    // Three levels end at index 2, so 3 gives -1. The second message names it level 4, because it
    // counts from one.
    EXPECT_EQ(sheet.GetUpgradeSheetData("all")->GetCost(3), -1);
    EXPECT_THAT(TakeErrors(),
                ElementsAre(StartsWith("Invalid level 3"), StartsWith("Couldn't parse cost Invalid level to int value. "
                                                                      "(Upgrade: all, level: 4)")));
}

TEST_F(UpgradesSheetTest, AnUpgradeExistsOnlyInItsPlaceAndInFreeToPlay) {
    const auto sheet = Read("oven | quick_cooker | 2 | 1 | 2 | 3 | 2_1 | name | | | Oven | Oven Pan");
    // Pan is listed for the second level alone, which is enough for the upgrade to exist. An empty
    // object name asks about the parameter and the place without naming an object.
    EXPECT_TRUE(sheet.UpgradeExists(Parameter::cookingTime, "Pan", "2_5"));
    EXPECT_TRUE(sheet.UpgradeExists(Parameter::cookingTime, "", "2_5"));
    EXPECT_FALSE(sheet.UpgradeExists(Parameter::cookingTime, "Kettle", "2_5"));
    EXPECT_FALSE(sheet.UpgradeExists(Parameter::cookingTime, "Pan", "1_5"));
    EXPECT_FALSE(sheet.UpgradeExists(Parameter::tipForOrder, "Pan", "2_5"));
    // The sheet is not read again, so the edition is looked up when the question is asked.
    C::IF_ENABLE_FREE_TO_PLAY = false;
    EXPECT_FALSE(sheet.UpgradeExists(Parameter::cookingTime, "Pan", "2_5"));
}

TEST_F(UpgradesSheetTest, LevelsBelongToEpisodesAndAreRecommendedFromALevelOn) {
    const auto offer = Read("oven | quick_cooker | 1 | 1 | 2 | 3 | 1_2 | name | 1_4 | episode_2").rows.Get("oven");
    EXPECT_TRUE(offer.IsOnEpisode(0, "episode_1"));
    EXPECT_FALSE(offer.IsOnEpisode(2, "episode_1"));
    EXPECT_TRUE(offer.IsOnEpisode(2, "episode_2"));
    // The third level is on episode_2 but counts as unlocked on episode_1, so neither call can
    // stand in for the other.
    EXPECT_TRUE(offer.IsUnlockedOnEpisode(2, "episode_1"));
    EXPECT_FALSE(offer.IsUnlockedOnEpisode(2, "episode_2"));

    // The one recommendation is 1_4 for the second level, index 1. The call that finds it passes
    // 0, one less than that index; with -1 or 1 the level that follows has none.
    EXPECT_FALSE(offer.HasRecommendationForLevel("1_3", -1));
    EXPECT_TRUE(offer.HasRecommendationForLevel("1_4", 0));
    EXPECT_FALSE(offer.HasRecommendationForLevel("2_1", 1));
}

TEST_F(UpgradesSheetTest, TheBalanceOfAKindIsListedByLevel) {
    const UpgradesBalanceSheet sheet(Worksheet(R"(
        #upgradeId | #descLevel1 | #descLevel2 | #descLevel3 | #valuesLevel1 | #valuesLevel2 | #valuesLevel3
        oven       | one         | two         |             | 0.9           | 0.8 x)"),
                                     "Doc/Kinds");
    // The cell is split at the space. "x" is reported as no number but stays in the list, so a
    // caller has to expect values that do not parse.
    EXPECT_THAT(sheet.GetUpgradeValuesForLevel("oven", 1), ElementsAre("0.8", "x"));
    EXPECT_EQ(sheet.GetUpgradeDescription("oven", 1), "two");
    // Level 3 is past the last index and "pan" has no row. Both give an empty list, and the
    // message tells which it was.
    EXPECT_THAT(sheet.GetUpgradeValuesForLevel("oven", 3), IsEmpty());
    EXPECT_THAT(sheet.GetUpgradeValuesForLevel("pan", 0), IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre("Doc/Kinds: Row 2 needs a number under #valuesLevel2, not \"x\"",
                                          "Invalid level 3 [Doc/Kinds, row 2]",
                                          "Couldn't find pan in Upgrades Balance Sheet [Doc/Kinds]"));
}

}  // namespace
