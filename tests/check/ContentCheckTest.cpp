/*
 * Runs ContentCheck on the game's own content, which must give no finding, and on many small
 * damages, each of which must give a certain one. A list function holds the cases of one area, and
 * a case names a rule, one file to lay over the content and some words of the finding.
 * ExpectEachToBeFound writes that file, runs that one rule and deletes the file again, so that no
 * case meets the damage of another. Some helpers write a whole file from a text, others copy a
 * worksheet and change a row of it.
 */
#include "check/ContentCheck.h"

#include "check/SheetFile.h"
#include "engine/files/Files.h"
#include "support/GameTest.h"

using testing::AllOf;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

using Cells = std::vector<std::string>;
using Rows = std::vector<Cells>;  // the column names first

// One file laid over the content, and the line of it that a finding has to name; 0 when that lies elsewhere.
struct Damage {
    // The path is relative to the content folder and has to be spelt as the findings spell it, for
    // it also forms the beginning of the expected finding.
    std::string file, bytes;
    int line = 0;
};

Damage File(std::string file, std::string bytes, int line = 1) { return {std::move(file), std::move(bytes), line}; }
Damage Resource(std::string file, std::string bytes, int line = 1) {
    return {"resources/" + file, std::move(bytes), line};
}

// The premium edition's configuration, with more keys for its one object.
Damage Config(std::string_view keys, int line = 0) {
    return File("scenes/config.json", Concat("[{\"from\": \"Config/Game\",\n", keys, "}]"), line);
}

// One of the game's worksheets, written anew with a row a line. `change` gets the index of the row whose first cell is
// `key`.
Damage Edit(std::string_view path, std::string_view key, const std::function<void(Rows&, int)>& change) {
    // The path is a folder and a worksheet: "main/Levels" opens the sheet Levels of main.
    const auto parts = Split(path, '/');
    const SheetFile sheet(parts[0], parts[1]);
    // The column names are row 0 and are searched like the others. A key such as "#level"
    // therefore finds the header itself, and a case can rename a column with the same helpers.
    Rows rows{sheet.columns};
    for (const SheetFile::Row& row : sheet.rows) {
        rows.emplace_back();
        // Cells are copied in the order of the columns, so each row is as long as the header, and
        // a position found in the header fits every row.
        for (const std::string& column : sheet.columns) rows.back().push_back(row[column].text);
    }
    const int index = std::ranges::find(rows, key, [](const Cells& cells) { return cells.front(); }) - rows.begin();
    // A key that the content no longer has stops the test here. Otherwise the case would write an
    // undamaged sheet and fail later with a less telling message.
    if (index == std::ssize(rows)) throw std::runtime_error(Concat(path, " has no row ", key));
    change(rows, index);

    Cells lines;
    for (Cells& cells : rows) {
        // Each cell is quoted in place only after the change, so cases work with plain text and
        // may put quotation marks into a cell.
        std::ranges::transform(cells, cells.begin(), Json::Quote);
        lines.push_back(Concat('[', Join(cells, ", "), ']'));
    }
    return {sheet.header.file, Concat("{\"values\": [", Join(lines, ",\n"), "]}"), index + 1};
}

// "#E #M" sets two cells.
Damage Cell(std::string_view path, std::string_view key, std::string_view columns, std::string_view text) {
    // Every named column gets the same text. A column that the sheet lacks gives a position one
    // past the last cell, where at() throws instead of writing beyond the row.
    return Edit(path, key, [&](Rows& rows, int row) {
        for (const std::string& column : SplitWords(columns))
            rows[row].at(std::ranges::find(rows[0], column) - rows[0].begin()) = text;
    });
}

Damage Elsewhere(Damage damage) { return {damage.file, damage.bytes, 0}; }

Damage Without(std::string_view path, std::string_view key) {
    // The removed row has no line left to name, and the rows after it move up by one.
    return Elsewhere(Edit(path, key, [](Rows& rows, int row) { rows.erase(rows.begin() + row); }));
}

Damage Script(std::string_view row) {
    return Resource(
        "GameSheets/cafe_gameplay/1.json",
        Concat("{\"values\": [[\"#event\", \"#actor\", \"#text\", \"#arg\", \"#place\", \"#cond\"],\n", row, "]}"), 2);
}

// The layout of the first level, with these objects in it.
Damage Layout(std::string_view objects) {
    return Resource("Level/1_1.template.json", Concat("{\"children\": [", objects, "]}"), 0);
}

// Both views point to string literals in the lists below, so they outlive the cases. The rule is
// the name handed to ContentCheck::Run. Empty words match every finding, and such a case tests the
// place alone.
struct Case {
    std::string_view rule;
    Damage damage;
    std::string_view says;
};

// clang-format off
std::vector<Case> BrokenFiles() {
    return {
        {"json", Resource("GameSheets/main/Main.json", "{\n\"values\" []}", 2), ""},
        {"pictures", Resource("Art/broken.png", "no picture", 0), "Art/broken.png"},
        {"svg", Resource("Art/a.svg", "<svg viewBox='0 0 9 9'><!-- <use/>\n-->\n<use/></svg>", 3), "\"<use\"; draw"},
        {"svg", Resource("Art/a.svg", "<svg viewBox='0 0 9 9'>\n<path class=\"a b\"/></svg>", 2), "a second class"},
        {"sounds", Resource("Sounds/a.ogg", "hiss", 0), "Sounds/a.ogg"},
        {"fonts", Resource("Fonts/A.font.json", R"({"famly": "Lato"})"), "did you mean \"family\""},
        {"rigs", Resource("Rigs/A.rig.json", R"({"from": "Rigs/Nobody"})"), "Rigs/Nobody"},
        {"controllers", Resource("A.controller.json", "[1]"), ""},
        {"records", Resource("Records/Boosters/a.json", R"({"icon": "Art/none"})"), "Art/none"},
        {"scenes and templates", File("scenes/a.json", "[\n{\"Kettel\": {}}]", 2), "no component class"},
        {"scenes and templates", Resource("A.template.json", R"({"Image": {"sprite": "Art/none"}})"), "Art/none"},
        {"scenes and templates", Resource("Pergola.template.json", R"({"Animator": {"controller": "UI/Looks/Popup"}})"), "Window"},
        {"needed resources", Resource("F2P/coin.svg", "", 0), "resources/F2P/coin:1: the game loads"},
        {"splash pictures", File("streaming/SplashScreens/a.PNG", ""), "lower case"},
        {"scene names", File("scenes/old quay.json", "[]"), "rename"},
        {"scene parts", File("scenes/base.json", "[]"), "no DownloadManager; add"},
        {"scene parts", File("scenes/base.json", "[{\"ODR\": [{}, {}]}]"), "more than one ODR"},
        {"scene parts", File("scenes/base.json", "[\n{\"BalanceManager\": {}}]", 2), "BalanceManager.scorePerHeart"},
        {"developer tools", Resource("Debug/Tools.template.json", "{}"), "look for \"LogPopup\""},
        {"actors", Resource("Actors/Old_Tam.template.json", R"({"from": "Actors/Odo"})"), "underscore"},
        {"actors", Resource("Actors/Tam.template.json", R"({"name": "Tom", "from": "Actors/Odo"})"), "named after its file"},
        {"actors", Resource("Actors/Tam.template.json", R"({"Actor": {}})"), "\"Default\" skeleton"},
    };
}

std::vector<Case> BrokenConfiguration() {
    // Most cases add keys to the one configuration object, while the "publishing" case replaces it
    // with one that has no "from". Two stages with the goal 5 count as not rising, so equal goals
    // are refused as well. The vase and the jug wait for each other, which has to be found as a
    // circle. Adding "pl" to the languages has to be noticed by two rules, once for the language's
    // name and once for its logo.
    return {
        {"edition", Config(R"("MainConfig": {"enableFreeToPlay": true})", 1), "enableFreeToPlay to false"},
        {"publishing", File("scenes/config.json", R"([{"MainConfig": {}, "LanguageConfig": {}, "BalanceConfig": {}}])"), "hooks"},
        {"seasons", Config(R"("MainConfig": {"seasons": []})", 2), "no season"},
        {"seasons", Resource("Records/Episodes/episode_1.json", "{\n\"id\": \"episode_one\"}", 2), "a word"},
        {"boosters", Resource("Records/Boosters/teabreak.json", R"({"id": "tea_break"})"), "underscore"},
        {"upgrade kinds", Resource("Records/Upgrades/comfort.json", R"({"id": "comfort"})"), "0 levels"},
        {"achievements", Config(R"("AchievementsConfig": {}, "children": [{"Achievement": {"title": "ui_yes", "stages": [{"goal": 5}, {"goal": 5}]}}])"), "do not rise"},
        {"keepsakes", File("scenes/collectibles.json", R"([{"name": "Vase", "Collectible": {"requiredLevel": "9_9"}}])"), "no level \"9_9\""},
        {"keepsakes", File("scenes/collectibles.json", R"([{"name": "Vase", "Collectible": {"after": "Jug"}}, {"name": "Jug", "Collectible": {"after": "Vase"}}])"), "\"Vase\" waits for itself"},
        {"configured levels", Config(R"("MainConfig": {"lastLevelWithHints": "9_9"})", 2), "no level \"9_9\""},
        {"configured texts", Config(R"("MainConfig": {"projectLoadingScreenHints": ["hint_x"]})", 2), "no text \"hint_x\""},
        {"skin controllers", Config(R"("AnimatorConfig": {"animatorSettings": [{"resourcePath": "None"}]})", 2), "no controller"},
        {"language names", Config(R"("with": {"Language": {"LanguageConfig": {"supportedLanguages": ["en", "pl"]}}})", 2), "\"lng_pl\""},
        {"language assets", Config(R"("with": {"Language": {"LanguageConfig": {"languageFonts": []}}})", 2), "fontName"},
        {"language assets", Config(R"("with": {"Language": {"LanguageConfig": {"supportedLanguages": ["en", "pl"]}}})", 2), "pl/logo_pl"},
        {"multipliers", Resource("Records/Upgrades/comfort.json", R"({"levels": [{"parameters": [{"parameter": "cookingTime"}]}]})", 0), "both add"},
    };
}

std::vector<Case> BrokenMainSheets() {
    // Leaves the column names alone, so the worksheet still exists but has no data. Edit looks up
    // the key before this runs, so the cases still have to name a row that is there.
    const auto dropAll = [](Rows& rows, int) { rows.resize(1); };
    // Most cases put one wrong value into an otherwise intact sheet. Renaming 1_3 to 1_2 gives two
    // rows with one id, which is reported at the later row. The key "#level" picks the header,
    // where "#DE" turns into another name and so goes missing. The attic room appears twice with
    // the same damage, because that one value has to give two findings: no such place, and a place
    // that belongs to another upgrade.
    return {
        {"main sheets", Resource("GameSheets/main/Chapters.json", "{}"), "worksheet is missing"},
        {"main sheets", Cell("main/Levels", "1_3", "#S2M", "many"), "whole number"},
        {"main sheets", Cell("main/Levels", "#level", "#DE", "#gems"), "Missing column \"#DE\""},
        {"main sheets", Cell("main/Levels", "1_3", "#level", "1_2"), "replaces the row"},
        {"main sheets", Without("main/InGamePurchases", "keep_playing_price"), "no row \"keep_playing_price\""},
        {"references", Cell("main/Chapters", "inn", "#levels", "2_1 2_99"), "no level \"2_99\""},
        {"references", Cell("main/Chapters", "inn", "#episode", "episode_99"), "no episode"},
        {"references", Cell("main/Chapters", "inn", "#mainScene", "2_barn"), "no scene"},
        {"references", Cell("main/Upgrades", "cafe_oven", "#upgradeId", "magic"), "no kind of upgrade"},
        {"references", Cell("main/Upgrades", "cafe_oven", "#locationNumber", "99"), "no location"},
        {"references", Cell("main/InGamePurchases", "daily_reward_1", "#content", "PC_5 tea_1"), "no reward \"tea_1\""},
        {"references", Cell("main/InGamePurchases", "diamonds_jar", "#currencyCode", "EUR"), "no currency"},
        {"references", Cell("f2p/DailyTasks", "task_earn_coins", "#id", "task_x"), "no text \"task_x_desc\""},
        {"master values", Without("main/MasterValues", "timerRawTime@location_2"), "timerRawTime@location_2"},
        {"master values", Without("main/MasterValues", "star2Time@MinigameAim"), "star2Time@MinigameAim"},
        {"master values", Cell("main/MasterValues", "thinkTime", "#value", "long"), "write a number"},
        {"balance", Cell("main/Balance", "critterShowTime", "#f2p", ""), "#f2p is empty"},
        {"prices", Cell("main/InGamePurchases", "keep_playing_price", "#price", "2.5"), "no price"},
        {"upgrade costs", Cell("main/Upgrades", "cafe_oven", "#costLevel2", ""), "level 2 cannot be bought"},
        {"upgrade values", Cell("main/UpgradesBalance", "quick_cooker", "#valuesLevel2", "1 2"), "#valuesLevel2"},
        {"upgrade values", Cell("main/Upgrades", "inn_attic_room", "#costLevel2", "5"), "has no level 2"},
        {"upgrade icons", Cell("main/Upgrades", "cafe_tray", "#costLevel3", "900"), "lacks an icon"},
        {"upgrade icons", Resource("UI/UIConfig.template.json", "{}"), "add a UIConfig"},
        {"unlocked places", Cell("main/Upgrades", "inn_attic_room", "#affectedObjectsLevel1", "CafeWindowTable"), "no place"},
        {"unlocked places", Cell("main/Upgrades", "inn_attic_room", "#affectedObjectsLevel1", "CafeWindowTable"), "another upgrade"},
        {"main sheets", Elsewhere(Edit("main/Tutorials", "make_tea", dropAll)), "Unable to read data from Tutorials"},
        {"main sheets", Elsewhere(Edit("f2p/DailyTasks", "task_earn_coins", dropAll)), "Unable to read data from Daily Tasks"},
        {"daily goals", Cell("f2p/DailyTasks", "task_earn_coins", "#paramsMedium", "many"), "\"many\" is no goal"},
        {"tutorials", Cell("main/Tutorials", "make_tea", "#conditions", "tutSeen(brew)"), "no tutorial \"brew\""},
    };
}

std::vector<Case> BrokenLevels() {
    // Rotating by one puts the row last and keeps the order of the others. The end is written as a
    // pointer, since all three arguments of std::rotate must have the same type.
    const auto moveToEnd = [](Rows& rows, int row) { std::rotate(&rows[row], &rows[row] + 1, rows.data() + rows.size()); };
    const auto swapLevels = [](Rows& rows, int) { std::iter_swap(std::ranges::find(rows[0], "#1"), std::ranges::find(rows[0], "#2")); };
    return {
        {"level ids", Cell("main/Levels", "1_3", "#level", "three"), "no level id"},
        {"level ids", Cell("main/Levels", "1_3", "#type", "XX"), "no level type"},
        {"level order", Elsewhere(Edit("main/Levels", "0_2", moveToEnd)), "move it to the top"},
        {"level order", Cell("main/Levels", "1_3", "#type", "MP"), "begin at 1_13"},
        {"goals", Cell("main/Levels", "1_3", "#S3H", "1"), "stars must rise"},
        {"goals", Cell("main/Levels", "1_3", "#E", "C"), "write an O"},
        {"levels in chapters", Cell("main/Levels", "1_3", "#level", "1_99"), "list it in a chapter"},
        {"chapters", Cell("main/Chapters", "inn", "#mainScene", "1_cafe"), "begins with 2_"},
        {"chapters", Cell("main/Chapters", "inn", "#map", "location_name_3"), "write location_name_2"},
        {"layouts", Cell("main/Levels", "1_3", "#level", "1_99"), "Level/1_99.template.json"},
        {"scripts", Cell("main/Levels", "1_3", "#replayable", "encore"), "cafe_gameplay/encore.json"},
        {"scripts", Cell("main/Levels", "0_1", "#storyDocument #gameplayDocument", "none"), "none/Intro 1.json"},
        {"level texts", Without("lang/en", "ui_briefing_content_1_3"), "no text \"ui_briefing_content_1_3\""},
        {"level texts", Without("lang/en", "story_title_1_3"), "no text \"story_title_1_3\""},
        {"miniatures", Resource("GameSheets/cutscenes_story/Outro 1.json", R"({"values": [["#event"], ["BREAK"]]})"), "as 0_1_Outro"},
        {"names in scripts", Script(R"(["...SPAWN", "Mara Nobody_2"])"), "no actor \"Nobody\""},
        {"names in scripts", Script(R"(["ORDER", "#Mara strangers"])"), "no actor \"strangers\""},
        {"names in scripts", Script(R"(["Spawn", "Mara"])"), "no keyword \"Spawn\""},
        {"names in scripts", Script(R"(["ACT", "Wren"])"), "no actor \"Wren\" in the level"},
        {"names in scripts", Script(R"x(["SPAWN", "Odo", "", "juggle(skl=e)"])x"), "Odo has no animation \"juggle\""},
        {"names in scripts", Script(R"(["SPAWN", "Odo", "", "", "Moon"])"), "no path target \"Moon\""},
        {"names in scripts", Script(R"(["INIT_PC", "Wren"])"), "no spawn point \"Spawn_Wren\""},
        {"names in scripts", Script(R"(["ORDER", "guest", "", "Tea & Soup", "TABLE"])"), "no item \"Soup\""},
        {"names in scripts", Script(R"(["ORDER", "guest", "", "Kipper", "TABLE"])"), "does not offer \"Kipper\""},
        {"names in scripts", Script(R"(["ORDER", "guest", "", "Tea", "TABLE & SOFA"])"), "no place for guests \"SOFA\""},
        {"names in scripts", Script(R"x(["TEXT", "", "", "", "", "diff(E)"])x"), "is no condition"},
        {"names in scripts", Script(R"(["CAMERA", "", "", "", "1,5 2"])"), "\"1,5\" is no number"},
        {"names in scripts", Script(R"(["TUTORIAL"])"), "is no count"},
        {"names in scripts", Script(R"(["DIALOGUE", "Mara"])"), "says nothing"},
        {"names in scripts", Script(R"(["THEME", "Fog"])"), "no theme"},
        {"names in scripts", Script(R"(["TEXT", "", "story_x"])"), "no text \"story_x\""},
        {"names in scripts", Script(R"x(["ACHIEVEMENT", "", "", "poster_moon(pop)"])x"), "no poster \"poster_moon\""},
        {"posters", Config(R"("children": [{"StoryAchievement": {"title": "poster_moon"}}])"), "nobody can win the poster"},
        {"posters", File("scenes/story_achievements.json", "[]", 0), "\"poster_rent\" hangs nowhere"},
        {"level columns", Cell("cafe_gameplay/Critter", "#object", "#2", "#two"), "no column for level 1_2"},
        {"level columns", Cell("cafe_gameplay/Orders", "Tea", "#2", "5oclock"), "begins like a weight"},
        {"level columns", Cell("cafe_gameplay/Orders", "Bun", "#points", "lots"), "lots"},
        {"level columns", Cell("cafe_gameplay/Orders", "Tea", "#object", "\"Tea\""), "saved game"},
        {"order of columns", Edit("cafe_gameplay/Orders", "#object", swapLevels), "#2 stands too far left"},
        {"modifiers", Cell("cafe_gameplay/LevelModifiers", "critterShowTime", "#modifier", "luck"), "no parameter"},
        {"modifiers", Cell("cafe_gameplay/LevelModifiers", "critterShowTime", "#modifier", "cookingTime"), "no parameter"},
        {"modifiers", Cell("cafe_gameplay/LevelModifiers", "critterShowTime", "#modifier", "scorePerItem"), "Balance worksheet"},
        {"modifiers", Cell("cafe_gameplay/LevelModifiers", "critterShowTime", "#modifier", "cookingTime@Oven"), "a factor"},
    };
}

std::vector<Case> BrokenPlaces() {
    // The two walkways run at heights 0 and 2 and share no point, so one cannot be reached from
    // the other. A queue target of "." is the bench itself, the shortest way to lead back. Five
    // times Tam makes the group of 5 that is too large; the same script comes again through
    // Elsewhere, because the advice about a FollowerTarget is expected at another place. Tea as
    // both input and output of its own recipe is the smallest case of an item that needs itself.
    return {
        {"walkways", Layout(R"({"NodeGraph": {}})"), "keep one"},
        {"walkways", Layout(R"({"name": "Loft", "Node": {}, "PathTarget": {"node": "."}})"), "\"Loft\" is not on the NodeGraph"},
        {"walkways", File("scenes/1_cafe.json", R"([{"NodeGraph": {"walkways": {"a": [[0, 0], [1, 0]], "b": [[0, 2], [1, 2]]}}, "PathTarget": {}}])", 0), "cannot be reached from Node(0, 2)"},
        {"queues", Layout(R"({"name": "Bench", "from": "Places/Waiting"})"), "\"Bench\" is in a queue that never moves up"},
        {"queues", Layout(R"({"name": "Bench", "QueueTarget": {"queueTargets": ["."]}})"), "leads back"},
        {"bills", Layout(R"({"name": "Hatch", "from": "Places/Spot", "OrderTarget": {"paymentType": "Here"}})"), "\"Hatch\" is never paid at"},
        {"groups", Script(R"(["ORDER", "Tam Tam Tam Tam Tam"])"), "takes a group of 5"},
        {"groups", Script(R"(["ORDERTABLE", "Tam Tam Tam Tam Tam"])"), "takes a group of 5"},
        {"groups", Elsewhere(Script(R"(["ORDER", "Tam Tam Tam Tam Tam"])")), "a FollowerTarget for each"},
        {"places for guests", Layout(R"({"from": "Places/Table2", "OrderTargetTable": {"chairs": ["Chair1"]}})"), "as many chairs"},
        {"places for guests", Layout(R"({"from": "Places/Boat"})"), "a slot for each boat"},
        {"recipes", Layout(R"({"Item": {}, "ItemCooker": {"cookerRecipes": [{"output": "Pie"}]}, "children": [{"name": "Pie", "Item": {}}]})"), "an ItemMaker"},
        {"recipes", File("scenes/1_cafe.json", R"([{"name": "Tea", "PathTarget": {}, "Item": {}, "ItemMaker": {"recipes": [{"input": ".", "output": "."}]}}])", 0), "makes \"Tea\""},
        {"launched games", Layout(R"({"name": "Desk", "MinigameLauncher": {"minigame": "Knots"}, "children": [{"name": "Knots", "Minigame": {}}]})"), "\"star1Time@Minigame\""},
        {"names in level columns", Cell("cafe_gameplay/Orders", "Tea", "#object", "Tee"), "no item \"Tee\""},
        {"names in level columns", Cell("cafe_gameplay/OrderTargets", "CafeTable1", "#object", "Tabel"), "no place for guests"},
        {"objects with upgrades", Cell("main/Upgrades", "cafe_tea", "#affectedObjectsLevel2", "Tea Bun"), "does not reach \"Bun\""},
        {"animations of the rules", Layout(R"({"OrderTarget": {"orderAnimation": "juggle"}})"), "has to play \"juggle\""},
        {"animations of the rules", Resource("Actors/Mara.template.json", R"({"Actor": {}})"), "feet would slide"},
    };
}

std::vector<Case> BrokenTexts() {
    // A missing translation can show in several ways, and each has its case: the row is gone, its
    // id is unknown, or its text is empty. A changed placeholder must be found too, here "[size]"
    // in place of "[download_size]". Of the two texts that the English "ui_ok" then chooses
    // between, only "ui_x" does not exist. The last case removes a text that the code asks for, so
    // the finding has to name the source file and not the sheet.
    return {
        {"translations", Without("lang_common/ja", "ui_ok"), "\"ui_ok\" is not translated; add it to resources/GameSheets/lang_common/ja.json"},
        {"translations", Cell("lang_common/de", "ui_ok", "#id", "ui_okay"), "is not in"},
        {"translations", Cell("lang_common/de", "ui_ok", "#value", ""), "says nothing"},
        {"translations", Cell("lang_common/de", "ui_download_content_forced", "#value", "[size]"), "\"[download_size]\""},
        {"translations", Cell("lang_common/en", "ui_ok", "#value", "FLAG_TAP ? ui_yes : ui_x"), "no text \"ui_x\""},
        {"texts of scenes", File("scenes/a.json", "[\n{\"Text\": {}, \"Translator\": {\"langKey\": \"sign_x\"}}]", 2), "sign_x"},
        {"texts of scenes", Resource("A.template.json", R"({"from": "UI/Looks/Body", "Text": {"key": "sign_x"}})"), "sign_x"},
        {"texts of scenes", Resource("Level/A.template.json", R"({"SideObjectiveHOPA": {"description": "objective_x"}})"), "objective_x"},
        {"texts of the code", Without("lang_common/en", "ui_download_error_save"), "src/core/delivery/DownloadManager.cpp:"},
    };
}
// clang-format on

class ContentCheckTest : public GameTest {
protected:
    // Goes through all cases of a list even if some fail, as a missing finding is an EXPECT; the
    // rule printed with it tells which case it was.
    void ExpectEachToBeFound(const std::vector<Case>& cases) {
        for (const auto& [rule, damage, says] : cases) {
            WriteContent(damage.file, damage.bytes);
            const std::string place = damage.line > 0 ? Concat(damage.file, ':', damage.line, ": ") : "";
            // One and the same finding has to have both the place and the words. Further findings
            // are allowed, since a damage can upset more than one thing under a rule.
            EXPECT_THAT(ContentCheck::Run(rule), testing::Contains(AllOf(StartsWith(place), HasSubstr(says)))) << rule;
            // A file that stays behind would spoil the cases after it, so a failed deletion ends
            // the list at once.
            ASSERT_TRUE(Files::Delete(folder.path / "content" / damage.file));
        }
    }
};

// Without a rule's name the run covers the content as a whole. Joining the findings makes a
// failure print them, one a line, where a count would just say how many there are.
TEST_F(ContentCheckTest, TheGamesContentIsInOrder) { EXPECT_EQ(Join(ContentCheck::Run(), "\n"), ""); }

// Each area is a test of its own, so a list that ends early does not keep the others from running.
TEST_F(ContentCheckTest, FindsBrokenFiles) { ExpectEachToBeFound(BrokenFiles()); }
TEST_F(ContentCheckTest, FindsABrokenConfiguration) { ExpectEachToBeFound(BrokenConfiguration()); }
TEST_F(ContentCheckTest, FindsBrokenMainSheets) { ExpectEachToBeFound(BrokenMainSheets()); }
TEST_F(ContentCheckTest, FindsBrokenLevels) { ExpectEachToBeFound(BrokenLevels()); }
TEST_F(ContentCheckTest, FindsBrokenPlaces) { ExpectEachToBeFound(BrokenPlaces()); }
TEST_F(ContentCheckTest, FindsBrokenTexts) { ExpectEachToBeFound(BrokenTexts()); }

}  // namespace
