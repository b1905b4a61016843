/*
 * Damages one spot in a worksheet of the game, starts the game and a level with it, and expects a
 * single message that names the place. The table of mistakes supplies the parameters, so an entry
 * is a test of its own. Messages are gathered after the level has loaded, since some worksheets
 * belong to a level and not to the start.
 */
#include <cstring>

#include "data/balance/BalanceManager.h"
#include "engine/resources/Content.h"
#include "support/GameTest.h"

using testing::ElementsAre, testing::StartsWith, testing::ValuesIn, testing::WithParamInterface;

namespace {

struct Mistake {
    const char* worksheet;
    const char *right, *wrong;  // its first occurrence is replaced
    const char* line;
};

// A replacement has to leave the JSON well formed. The one for MasterValues closes the header row
// after "#value" and opens a new row 2, which the header's old bracket then closes. An empty
// replacement leaves a nameless column, so the cells below keep their places.
const Mistake MISTAKES[] = {
    {"main/Levels", "#S2M", "#S2m", R"(MainDocument/Levels: Missing column "#S2M" in row 1)"},
    {"main/Chapters", "#episode", "episode", R"(MainDocument/Chapters: Missing column "#episode" in row 1)"},
    {"main/Balance", "#hard", "", R"(MainDocument/Balance: Missing column "#hard" in row 1)"},
    {"main/Upgrades", "#costLevel3", "", R"(MainDocument/Upgrades: Missing column "#costLevel3" in row 1)"},
    {"lang/en", "#value", "#text", R"(LangDocument/en: Missing column "#value" in row 1)"},

    {"main/Levels", R"("cafe_gameplay",       ")", R"("cafe_gameplay", "O)",
     R"(MainDocument/Levels: Row 5 needs a whole number under #S1E, not "O)"},
    {"main/MasterValues", "\"#value\"", "\"#value\"], [\"star1Time@Test\", \"soon\"",
     "Couldn't parse value soon of parameter star1Time@Test from MasterValues. [MainDocument/MasterValues, row 2]"},

    {"main/Chapters", "1_5", "1_50", R"(MainDocument/Chapters: Row 3 names "1_50" under #levels, which is no level)"},
    {"main/Chapters", "episode_2", "episode2", R"(MainDocument/Chapters: Row 5 names "episode2" under #episode)"},
    {"main/Upgrades", "quick_cooker", "cooker", R"(MainDocument/Upgrades: Row 2 names "cooker" under #upgradeId)"},
    {"main/Upgrades", "1_4", "1_9", R"(MainDocument/Upgrades: Row 2 names "1_9" under #recommendationLevel1)"},
    {"main/Balance", "critterHideTime", "hideTime", R"(MainDocument/Balance: Row 8 names "hideTime" under #parameter)"},
    {"cafe_gameplay/LevelModifiers", "critterShowTime", "cookingTime",
     R"(GameplayDocument(1_1)/LevelModifiers: Row 3 names "cookingTime" under #modifier)"},
};

// Outside debug mode.
class SheetMistakeTest : public GameTest, public WithParamInterface<Mistake> {
protected:
    SheetMistakeTest() { LayOver(FIXED_STORY); }
};
INSTANTIATE_TEST_SUITE_P(Sheets, SheetMistakeTest, ValuesIn(MISTAKES));

TEST_P(SheetMistakeTest, IsToldInOneLineAndTheGameGoesOn) {
    const auto& [worksheet, right, wrong, line] = GetParam();
    const std::string path = Concat("resources/GameSheets/", worksheet, ".json");
    std::string text = Content::Read(path).value();
    // The search starts at "values", so that an equal text ahead of the table is not hit. If the
    // worksheet no longer holds the expected text, replace throws and the test fails instead of
    // passing on an undamaged sheet.
    WriteContent(path, text.replace(text.find(right, text.find("\"values\"")), std::strlen(right), wrong));

    // The damaged copy has to be written before this, because the main worksheets are read during
    // the start.
    StartGame(FREE_TO_PLAY);
    M::MM()->PlayLevel("1_1");
    ASSERT_TRUE(StepUntil([] { return !M::MM()->IsLoadingScene(); }));
    M::BM()->Init();

    std::vector<std::string> lines = TakeErrors();
    lines.insert(lines.end(), log.warnings.begin(), log.warnings.end());
    // This message has nothing to do with worksheets and would break the comparison with a single
    // line.
    std::erase_if(lines, [](const std::string& told) { return Contains(told, "no save slot is written"); });
    EXPECT_THAT(lines, ElementsAre(StartsWith(line)));
}

}  // namespace
