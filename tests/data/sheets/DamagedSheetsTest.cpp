/*
 * Feeds randomly damaged worksheets to the sheet readers, and then to the whole game. RealGrid
 * turns a real worksheet into rows of JSON cells, and Damaged spoils some of them and joins the
 * rest into a document again. The first test passes many such documents to each entry of READERS
 * and wants a share of them to remain useful. The second starts the game on one damaged worksheet
 * at a time, tries to play a level and compares the stored progress with what it was before the
 * damage.
 */
#include "data/profile/Slot.h"
#include "data/sheets/SheetTest.h"
#include "data/sheets/level/CritterSheet.h"
#include "data/sheets/level/CustomerSheet.h"
#include "data/sheets/level/LevelModifiersSheet.h"
#include "data/sheets/level/OrderTargetsSheet.h"
#include "data/sheets/level/OrdersSheet.h"
#include "data/sheets/main/BalanceSheet.h"
#include "data/sheets/main/ChapterSheet.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "data/sheets/main/MainSheet.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "data/sheets/main/UpgradesBalanceSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/base/Random.h"
#include "engine/files/Store.h"
#include "support/GameTest.h"

namespace {

// Shared out among the 14 readers: 10,000 / 14 + 1 gives 715 rounds for each.
constexpr int VARIATIONS = 10'000;
// Typed as size_t because std::min below needs both of its arguments to have the same type.
constexpr size_t ROWS_KEPT = 6;  // more only repeat the same code, slowly

// Each reads a worksheet, asks it what the game would, and answers how many entries it found.

size_t AskLevels(const std::string& text) {
    LevelSheet sheet(text, "Levels");
    sheet.LoadLevelNumbers();
    for (const auto& [id, level] : sheet.rows) {
        // Goes from -1 to 3, while the second argument of Star runs the other way from 3 to -1.
        // The answers are dropped, since the calls only have to survive.
        for (int difficulty = -1; difficulty <= 3; ++difficulty) {
            level.HasCritter(difficulty);
            level.GetPremiumCurrencyForDifficulty(difficulty);
            level.Star(difficulty, 2 - difficulty);
        }
    }
    return sheet.rows.size();
}

size_t AskBalance(const std::string& text) {
    const BalanceSheet sheet(text, "Balance");
    for (const auto& [name, row] : sheet.rows) sheet.GetValue(name, Random::Int(0, 4));
    return sheet.rows.size();
}

size_t AskMasterValues(const std::string& text) {
    const MasterValuesSheet sheet(text, "MasterValues");
    for (const auto& [name, value] : sheet.rows) sheet.GetValue(name);
    return sheet.rows.size();
}

size_t AskPurchases(const std::string& text) {
    const InGamePurchasesSheet sheet(text, "Purchases");
    // Asked for whether or not its row has survived the damage.
    sheet.GetDataOfBundleWith("teabreak");
    sheet.LoadPriceToKeepPlaying();
    return sheet.rows.size();
}

size_t AskUpgrades(const std::string& text) {
    const UpgradesSheet sheet(text, "Upgrades");
    // Asks for the cost at the last level and up to four beyond it, as Random::Int leaves out its
    // upper bound.
    for (const auto& [id, offer] : sheet.rows) offer.GetCost(offer.MaxLevel() + Random::Int(0, 5));
    sheet.UpgradeExists(Parameter::cookingTime, "Oven", "1_1");
    return sheet.rows.size();
}

size_t AskUpgradesBalance(const std::string& text) {
    const UpgradesBalanceSheet sheet(text, "UpgradesBalance");
    for (const auto& [kind, row] : sheet.rows) sheet.GetUpgradeValuesForLevel(kind, Random::Int(-1, 4));
    return sheet.rows.size();
}

template <class Reader>
size_t AskGroups(const std::string& text) {
    // A random pick has to be one of the group's own members however badly the sheet was damaged;
    // the text is printed on failure so that the case can be repeated.
    const Reader sheet(text, "4", "Groups");
    for (const auto& [group, members] : sheet.macros)
        EXPECT_THAT(sheet.GetAll(group), testing::Contains(sheet.GetRandom(group))) << text;
    return sheet.macros.size();
}

// The function pointer takes plain functions and lambdas alike, as long as a lambda captures
// nothing. Its answer counts as useful when it is above 0, so the length of a name serves as well
// as a number of rows.
const struct {
    const char *document, *worksheet;
    size_t (*ask)(const std::string&);
} READERS[] = {
    {"main", "Main", [](const std::string& text) { return MainSheet(text, "Main").balanceSheetName.size(); }},
    {"main", "Levels", AskLevels},
    {"main", "Chapters", [](const std::string& text) { return ChapterSheet(text, "").GetFirstEpisodeName().size(); }},
    {"main", "Balance", AskBalance},
    {"main", "MasterValues", AskMasterValues},
    {"main", "InGamePurchases", AskPurchases},
    {"main", "Upgrades", AskUpgrades},
    {"main", "UpgradesBalance", AskUpgradesBalance},
    {"lang", "ja", [](const std::string& text) { return Sheet(text, "ja").rows.size(); }},
    {"cafe_gameplay", "Orders", AskGroups<OrdersSheet>},
    {"cafe_gameplay", "Customers", AskGroups<CustomerSheet>},
    {"cafe_gameplay", "OrderTargets", [](const std::string& t) { return OrderTargetsSheet(t, "1").Disabled().size(); }},
    {"cafe_gameplay", "Critter", [](const std::string& text) { return CritterSheet(text, "4").Enabled().size(); }},
    {"cafe_gameplay", "LevelModifiers",
     [](const std::string& text) { return LevelModifiersSheet(text, "2").levelModifiers.size(); }},
};

// Rows of cells, each cell as JSON text.
using Grid = std::vector<std::vector<std::string>>;

Grid RealGrid(const char* document, const char* worksheet) {
    const Json json = Json::Parse(SheetReader::GetResourceWWW(document, worksheet)->text).value();
    Grid grid;
    for (const Json& row : json["values"].AsList()) {
        grid.emplace_back();
        // Numbers become quoted text too, so bare JSON values enter a grid only through NONSENSE.
        for (const Json& cell : row.AsList()) grid.back().push_back(Json::Quote(cell.AsText()));
    }
    return grid;
}

void DamageCells(Grid& grid) {
    // Entries are JSON source, not cell text: null without quotes is a JSON null, while "nan" in
    // quotes is a string. The byte FF is not valid UTF-8.
    static const std::string NONSENSE[] = {
        "null",
        "1e308",
        "-0",
        "true",
        "[]",
        "{}",
        R"j("")j",
        R"j(".")j",
        R"j("%*")j",
        "\"-\"",
        "\"(\"",
        "\"0a\"",
        "\"_\"",
        "\"\xFF\"",
        "\"nan\"",
        "\"1,,\"",
        "\"99999999999999\"",
        R"j("\u0000")j",
        "\"" + std::string(39, '9') + "a 3" + std::string(38, '0') + "a\"",
    };
    auto& row = Random::Pick(grid);
    // An earlier blow may have cut the row to nothing, and there is then no cell to pick or erase.
    if (row.empty()) return;
    const auto other = Random::Pick(grid);
    // Five outcomes, 0 to 4, of which only 4 reaches the default. Copying a row or a cell may pick
    // the same one twice, so a blow can leave the grid as it was.
    switch (Random::Int(0, 5)) {
        case 0:
            row.resize(Random::Int(0, row.size()));
            break;
        case 1:
            // Relies on the upper bound being left out, since erasing at end() is undefined.
            row.erase(row.begin() + Random::Int(0, row.size()));
            break;
        case 2:
            row = other;
            break;
        case 3:
            Random::Pick(row) = Random::Pick(row);
            break;
        default:
            Random::Pick(row) = Random::Pick(NONSENSE);
    }
}

void DamageBytes(std::string& text) {
    // The text holds at least the outer braces, so there is always a byte to choose.
    const size_t at = Random::Int(0, text.size());
    switch (Random::Int(0, 3)) {
        case 0:
            text.resize(at);
            break;
        case 1:
            // Erases up to 19 bytes; std::string stops at the end when fewer are left.
            text.erase(at, Random::Int(1, 20));
            break;
        default:
            text[at] = Random::Int(0, 256);
    }
}

// Takes the grid by value, so the damage of one round does not carry over to the next.
std::string Damaged(Grid grid) {
    // One to five blows.
    for (int blows = Random::Int(1, 6); blows > 0; --blows) DamageCells(grid);
    std::vector<std::string> rows;
    for (const auto& cells : grid) rows.push_back("[" + Join(cells, ",") + "]");
    std::string text = "{\"values\":[" + Join(rows, ",") + "]}";
    // One document in four is also damaged as raw text, which may leave it invalid as JSON.
    if (Random::Int(0, 4) == 0) DamageBytes(text);
    return text;
}

using DamagedSheetsTest = SheetTest;

TEST_F(DamagedSheetsTest, NeverCrashAndMostlyKeepWhatIsSound) {
    const int rounds = VARIATIONS / std::size(READERS) + 1;
    for (const auto& [document, worksheet, ask] : READERS) {
        Grid grid = RealGrid(document, worksheet);
        grid.resize(std::min(grid.size(), ROWS_KEPT));
        int stillUseful = 0;
        for (int round = 0; round < rounds; ++round) {
            C::IF_ENABLE_FREE_TO_PLAY = round % 2;
            stillUseful += ask(Damaged(grid)) > 0;
            // Complaints are expected here, so they are taken and dropped after each round.
            TakeErrors();
            TakeWarnings();
            DebugManager::Clean();
        }
        // With 715 rounds the bound is 35, so at least 36 documents must still yield something.
        // This catches a reader that gives up on a whole sheet over one bad cell.
        EXPECT_GT(stillUseful, rounds / 20) << worksheet;
    }
}

// The parameter is the seed, and chooses the edition.
class DamagedStartTest : public GameTest, public testing::WithParamInterface<int> {
protected:
    DamagedStartTest() { Random::Seed(GetParam()); }

    void Start() { StartGame(GetParam() % 2 ? FREE_TO_PLAY : PREMIUM); }

    static void MakeProgress() {
        PlayerProfile& profile = *M::PP();
        // Each level gets a score of its own, from 101 upwards, so scores that changed places
        // would be noticed.
        for (int score = 100; const auto& [id, level] : profile.GetAllLevels()) {
            level->completed = level->unlocked = true;
            level->bestScore = ++score;
        }
        profile.SetCurrentLevel("2_3");
        profile.BuyUpgrade("cafe_oven");
        profile.AddBooster("lantern", 2);
        // Set last, so the stored gold is 900 whatever the calls before it did to the balance.
        profile.GetSelectedSlot().gold = 900;
    }

    // What was made above, as the store holds it.
    static std::vector<std::string> StoredProgress() {
        const Json slot = Json::Parse(Store::GetText("PlayerProfile0")).value();
        std::vector<std::string> lines = {Concat("gold ", slot["gold"].AsNumber())};
        for (const char* key : {"upgrades", "boosters"})
            for (const auto& [id, count] : slot[key].AsMap()) lines.push_back(Concat(id, ' ', count.AsNumber()));
        // Levels that are not completed are left out, so an extra unplayed entry in the slot does
        // not count as a difference.
        for (const auto& [id, level] : slot["levels"].AsMap())
            if (level["completed"].AsNumber() == 1) lines.push_back(Concat(id, ' ', level["bestScore"].AsNumber()));
        std::ranges::sort(lines);
        return lines;
    }

    // Into a level, or back to the menu when it has lost its row.
    void TryToPlay() {
        M::MM()->PlayLevel("1_2");
        // A failed ASSERT leaves only this helper; the test itself goes on to quit the game.
        ASSERT_TRUE(StepUntil([] { return !M::MM()->IsLoadingScene(); }));
        const bool hasRow = M::MM()->levelSheet->rows.Contains("1_2");
        // Compares two truths: the menu must be showing exactly when the row is gone.
        EXPECT_EQ(M::MM()->GetContentType() == ContentType::MainMenu, !hasRow);
        Step(3);
    }
};
// Seeds 0 to 9, the odd ones free to play and the even ones premium.
INSTANTIATE_TEST_SUITE_P(Sheets, DamagedStartTest, testing::Range(0, 10));

TEST_P(DamagedStartTest, ReachesTheMenuAndALevelAndCostsNoProgress) {
    // Levels stands here three times to be damaged in three different ways for each seed.
    static const char* const WORKSHEETS[] = {"Levels",          "Levels",       "Levels",   "Chapters",
                                             "Balance",         "MasterValues", "Upgrades", "UpgradesBalance",
                                             "InGamePurchases", "Tutorials"};
    Start();
    MakeProgress();
    QuitGame();
    // Read once, before the damage, and compared after every later session, so a loss in any of
    // them shows.
    const auto progress = StoredProgress();

    for (const char* worksheet : WORKSHEETS) {
        const std::string damaged = Damaged(RealGrid("main", worksheet));
        SCOPED_TRACE(damaged);
        WriteContent(Concat("resources/GameSheets/main/", worksheet, ".json"), damaged);
        // What was loaded has to be forgotten after the file is written, or the next start could
        // go on using the sound sheet.
        Resources::ForgetAll();
        Start();
        TryToPlay();
        QuitGame();
        ASSERT_EQ(StoredProgress(), progress);
        std::string expected = "Document|no save slot is written|no scene";
        // The string_view makes this compare characters; two plain pointers would compare
        // addresses.
        if (worksheet == std::string_view("Chapters"))
            expected += "|place \"";  // the script of a level without its scene
        EXPECT_THAT(TakeErrors(), testing::Each(testing::ContainsRegex(expected)));

        // Takes the damaged copy away so that the next turn has just one bad worksheet.
        std::filesystem::remove_all(folder.path / "content/resources");
        Resources::ForgetAll();
    }
}

}  // namespace
