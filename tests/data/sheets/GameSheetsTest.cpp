/*
 * Checks the game's real worksheets against each other and against the records built into the
 * game. The tests run over both editions start the game, then read its sheets and look up every
 * upgrade and booster. Others compare the daily tasks with their worksheet, play from sheets
 * placed under the streaming folder, and hold the texts of each language against the English ones.
 * TextOf fetches the raw text for those that build a sheet themselves.
 */
#include <regex>

#include "data/balance/BalanceConfig.h"
#include "data/balance/BalanceManager.h"
#include "data/language/LangManager.h"
#include "data/language/LanguageConfig.h"
#include "data/sheets/Sheet.h"
#include "data/sheets/level/CritterSheet.h"
#include "data/sheets/level/CustomerSheet.h"
#include "data/sheets/level/LevelModifiersSheet.h"
#include "data/sheets/level/OrderTargetsSheet.h"
#include "data/sheets/level/OrdersSheet.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "data/sheets/main/UpgradesBalanceSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/resources/Content.h"
#include "engine/widgets/Text.h"
#include "meta/daily/DailyTaskData.h"
#include "meta/daily/DailyTasksSheet.h"
#include "support/GameTest.h"

using testing::ContainerEq;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAreArray;
using testing::Values;
using testing::WithParamInterface;

namespace {

std::string TextOf(const std::string& document, const std::string& worksheet) {
    const auto resource = SheetReader::GetResourceWWW(document, worksheet);
    // Not an ASSERT, which cannot be used in a function that returns a value; an absent worksheet
    // is reported and the test goes on with empty text.
    EXPECT_TRUE(resource) << document << "/" << worksheet;
    return resource ? resource->text : "";
}

// The game's own documents, in one edition. In debug mode every complaint of a reader reaches the log.
class GameSheetsTest : public GameTest, public WithParamInterface<const char*> {
protected:
    GameSheetsTest() {
        StartGame(GetParam());
        // Debug mode is switched on after the start and the log emptied, so the tests judge only
        // messages that come from here on.
        C::IF_DEBUG_MODE = true;
        log.infos.clear();
        log.warnings.clear();
    }
};

TEST_P(GameSheetsTest, AreReadWithoutAMessage) {
    // The main sheets are loaded a second time, now in debug mode, so that their complaints reach
    // the emptied log.
    const RoutineHandle reading = M::MM()->StartRoutine(M::MM()->LoadMainSheets());
    ASSERT_TRUE(StepUntil([&] { return !reading.IsRunning(); }));
    M::BM()->Init();
    for (const auto& [id, level] : M::MM()->levelSheet->rows) {
        SCOPED_TRACE(id);
        // The part after the underscore: "1_2" gives "2". An id without one is kept whole, because
        // npos + 1 is 0.
        const std::string key = id.substr(id.find('_') + 1);
        const OrdersSheet orders(TextOf(level.gameplayDoc, "Orders"), key, id);
        const CustomerSheet customers(TextOf(level.gameplayDoc, "Customers"), key, id);
        const CritterSheet critter(TextOf(level.gameplayDoc, "Critter"), key, id);
        const OrderTargetsSheet targets(TextOf(level.gameplayDoc, "OrderTargets"), key, id);
        const LevelModifiersSheet modifiers(TextOf(level.gameplayDoc, "LevelModifiers"), key, id);
        const bool isAllStory = level.type == C::CUTSCENE_TAG || level.type == C::MYSTERY_LOCATION_TAG;
        // Works both ways: a story level must have no critter enabled, and every other level must
        // have some.
        EXPECT_EQ(critter.Enabled().empty(), isAllStory);
        // Story levels have been read above like the rest, but need no orders, customers or
        // objective.
        if (isAllStory) continue;
        EXPECT_FALSE(orders.macros.empty() || customers.macros.empty());
        EXPECT_TRUE(level.LevelHasObjective());
    }
    EXPECT_THAT(log.warnings, IsEmpty());
    EXPECT_THAT(log.infos, Not(Contains(HasSubstr("Could not read"))));
}

TEST_P(GameSheetsTest, EveryUpgradeAndBoosterCanBeHad) {
    const auto& game = *M::MM();
    const auto hasText = [](const std::string& id) { return M::LANG()->Lookup(id).found; };
    ASSERT_FALSE(game.upgradesSheet->rows.empty());
    for (const auto& [id, offer] : game.upgradesSheet->rows) {
        SCOPED_TRACE(id);
        // An ASSERT, because the lines below dereference Kind().
        ASSERT_TRUE(offer.Kind());
        // Levels count from 0, so a MaxLevel of 2 goes with three entries; std::ssize keeps the
        // comparison signed.
        EXPECT_EQ(offer.MaxLevel() + 1, std::ssize(offer.Kind()->levels));
        EXPECT_TRUE(game.levelSheet->rows.Contains(offer.unlockLevel) && hasText(offer.upgradeDisplayName));
        for (int level = 0; level <= offer.MaxLevel(); ++level) {
            // The worksheet must give one value for each parameter that the level changes, neither
            // more nor fewer.
            EXPECT_EQ(game.upgradesBalanceSheet->GetUpgradeValuesForLevel(offer.upgradeId, level).size(),
                      offer.Kind()->levels[level].parameters.size());
            EXPECT_TRUE(hasText(game.upgradesBalanceSheet->GetUpgradeDescription(offer.upgradeId, level)));
        }
    }
    for (const auto& booster : BalanceConfig::Current()->boosterData) {
        SCOPED_TRACE(booster->id);
        EXPECT_TRUE(game.levelSheet->rows.Contains(booster->UnlockLevel()));
        EXPECT_TRUE(hasText(booster->displayName) && hasText(booster->description));
        // The purchases sheet may be absent, and boosters then need no bundle.
        EXPECT_TRUE(!game.inGamePurchasesSheet || game.inGamePurchasesSheet->GetDataOfBundleWith(booster->id));
    }
}

// The edition becomes the last part of the test's name, which is why the values are plain words.
INSTANTIATE_TEST_SUITE_P(Editions, GameSheetsTest, Values("premium", "f2p"),
                         [](const auto& edition) { return edition.param; });

using DailyTaskRecordsTest = GameTest;

TEST_F(DailyTaskRecordsTest, AreThoseOfTheWorksheet) {
    StartGame(FREE_TO_PLAY);
    std::vector<std::string> ids;
    for (const auto& task : BalanceConfig::Current()->dailyTasks) ids.push_back(task->id);
    // The order may differ, but an id that is missing, extra or repeated on one side fails.
    EXPECT_THAT(ids, UnorderedElementsAreArray(M::MM()->dailyTasksSheet->rows.Keys()));
}

using OnlineSheetsTest = GameTest;

TEST_F(OnlineSheetsTest, CarryTheGameFromItsStartToItsOutro) {
    // Each sheet is copied to the streaming folder with the café renamed, and the original is then
    // emptied. The order matters, as the text has to be read before "{}" replaces it. The new name
    // on the sign shows which copy was used.
    for (const std::string& path : Content::List("resources/GameSheets")) {
        const std::string text = ReplaceAll(*Content::Read(path), "Driftwood Café", "Streamed Café");
        WriteContent(ReplaceAll(path, "resources/GameSheets", "streaming"), text);
        WriteContent(path, "{}");
    }
    // Written before StartGame, so that online mode is already on when the game first reads its
    // sheets.
    WriteContent("scenes/config.json",
                 R"([{"name": "Config", "from": "Config/Game", "MainConfig": {"onlineMode": true}}])");
    LoadScene(R"([{"name": "Sign", "Text": {"text": "location_name_1"}, "Translator": {}}])");
    StartGame();
    EXPECT_EQ(At<Text>("Sign").GetText(), "Streamed Café");

    // The sign must follow the language into the level, so the German sheet has to be found as
    // well.
    C::SetLanguage(C::SupportedLanguages::de);
    PlayLevel("1_2");
    EXPECT_EQ(At<Text>("Sign").GetText(), "Café Treibholz");
    EXPECT_THAT(M::MM()->orderSheet->NewItems(), ElementsAre("Coffee"));

    Play(ContentType::CutsceneOutro);
    EXPECT_EQ(M::MM()->LevelID(), "0_2");
    EXPECT_THAT(log.warnings, IsEmpty());
}

// Each id, followed by the markers in its text.
std::vector<std::string> IdsAndMarkers(const std::string& document, C::SupportedLanguages language) {
    // A marker is a single word in square brackets. The id "greet" with the text "Hi [NAME]" gives
    // two lines, "greet" and "greet[NAME]".
    static const std::regex MARKER(R"(\[\w+\])");
    const std::string code = C::GetLanguageName(language);
    std::vector<std::string> lines;
    // Naming the rows member directly keeps the temporary Sheet alive for the whole loop.
    for (const auto& [id, text] : Sheet(TextOf(document, code), code).rows) {
        lines.push_back(id);
        // A marker used twice gives two lines, so a translation has to repeat it as often as
        // English does.
        for (std::sregex_iterator marker(text.begin(), text.end(), MARKER), end; marker != end; ++marker)
            lines.push_back(id + marker->str());
    }
    // Sorted because a translation may put its markers in another order.
    std::ranges::sort(lines);
    return lines;
}

using GameTextsTest = GameTest;

TEST_F(GameTextsTest, EveryLanguageHasTheIdsAndMarkersOfEnglish) {
    StartGame();
    const LanguageConfig& config = *LanguageConfig::Current();
    // ContainerEq names the lines that only one side has, which points straight to the id or
    // marker at fault.
    for (const std::string& document : {config.langDocument, config.commonLangDocument})
        for (const auto language : config.supportedLanguages)
            EXPECT_THAT(IdsAndMarkers(document, language),
                        ContainerEq(IdsAndMarkers(document, C::SupportedLanguages::en)));
}

}  // namespace
