// The worksheets that are read at the start.

#include "check/Rules.h"

#include "check/ContentFiles.h"
#include "core/C.h"
#include "data/IdParts.h"
#include "data/records/UpgradeData.h"
#include "data/sheets/SheetNumbers.h"
#include "data/sheets/main/BalanceSheet.h"
#include "data/sheets/main/ChapterSheet.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "data/sheets/main/UpgradesBalanceSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "input/tutorials/TutorialsSheet.h"
#include "meta/daily/DailyTasksSheet.h"
#include "minigames/MinigameLauncher.h"
#include "ui/UIConfig.h"

namespace {

using Row = SheetFile::Row;
using SheetName = std::string MainConfig::*;

// These are pointers to members of MainConfig, not the worksheet names themselves. So the tables
// below can be built at compile time, while the names are read from the configuration being
// checked.
constexpr SheetName LEVELS = &MainConfig::levelsWorksheet, CHAPTERS = &MainConfig::chaptersWorksheet,
                    BALANCE = &MainConfig::balanceWorksheet, MASTER_VALUES = &MainConfig::masterValuesWorksheet,
                    PURCHASES = &MainConfig::inGamePurchasesWorksheet, UPGRADES = &MainConfig::upgradesWorksheet,
                    UPGRADES_BALANCE = &MainConfig::upgradesBalanceWorksheet,
                    TUTORIALS = &MainConfig::tutorialsWorksheet, DAILY_TASKS = &MainConfig::dailyTasksWorksheet;

// Each number is the ending of a column, as in "#costLevel2", and less one the index into a kind's
// levels.
constexpr int UPGRADE_LEVELS[] = {1, 2, 3};

// Building the reader is what reads the text; the object is not used afterwards. These readers
// take no level key, unlike those for the worksheets of a level.
template <class Reader>
void Read(std::string_view text, std::string name) {
    const Reader reader(text, std::move(name));
}

struct ReadSheet {
    SheetName name;
    // Needed rows are looked for in this column, and its keys must be unique.
    std::string_view keyColumn;
    void (*read)(std::string_view, std::string);
    // Keys separated by spaces, each of which must have a row. The default asks for none.
    std::string_view neededRows = {};
    bool freeToPlayOnly = false;
};

// The listed rows are those that the game asks for by name. When code begins to read another one,
// add its key here, or its absence goes unnoticed.
constexpr ReadSheet READ_SHEETS[] = {
    {LEVELS, "#level", Read<LevelSheet>, "0_1 0_2 0_3 1_1"},
    {CHAPTERS, "#name", Read<ChapterSheet>},
    {BALANCE, "#parameter", Read<BalanceSheet>,
     "satisfactionTable satisfactionCash satisfactionDropSpeed simpleServiceDropSpeed critterShowTime critterHideTime"},
    {MASTER_VALUES, "#id", Read<MasterValuesSheet>,
     "critterBonus allCleanBonus cashComboBonus quickServiceBonus fullOrderBonus multiOrderBonus inARowBonusBase "
     "inARowBonusIncrement thinkTime customerEatTime operativeCleanTime upgradableStockerInitialCount "
     "pointsForSideObjective defaultInventorySize operativeGameplaySpeed"},
    {UPGRADES, "#uniqueId", Read<UpgradesSheet>},
    {UPGRADES_BALANCE, "#upgradeId", Read<UpgradesBalanceSheet>},
    {TUTORIALS, "#uniqueId", Read<TutorialsSheet>},
    {PURCHASES, "#id", Read<InGamePurchasesSheet>, "keep_playing_price", true},
    {DAILY_TASKS, "#id", Read<DailyTasksSheet>, "", true},
};

// Every word of these columns, with the suffix after it, stands for something of that kind.
struct Reference {
    SheetName sheet;
    // Several columns may be given, separated by spaces, if they share one kind.
    std::string_view columns;
    Named kind;
    // It is added to each word before the lookup, so a daily task "serve" needs a text
    // "serve_desc".
    std::string_view suffix = {};
};

// A new column that holds ids, text keys or rewards needs a row here to be checked. A worksheet
// may appear many times, once for each kind of thing it refers to.
constexpr Reference REFERENCES[] = {
    {LEVELS, "#enviroLabel", Named::Text},
    {CHAPTERS, "#levels", Named::Level},
    {CHAPTERS, "#episode", Named::Episode},
    {CHAPTERS, "#map", Named::Text},
    {CHAPTERS, "#mainScene", Named::Scene},
    {UPGRADES, "#upgradeId", Named::UpgradeKind},
    {UPGRADES, "#locationNumber", Named::Location},
    {UPGRADES, "#unlockLevel #recommendationLevel1 #recommendationLevel2 #recommendationLevel3", Named::Level},
    {UPGRADES, "#episodeLevel1 #episodeLevel2 #episodeLevel3", Named::Episode},
    {UPGRADES, "#upgradeDisplayName", Named::Text},
    {UPGRADES_BALANCE, "#upgradeId", Named::UpgradeKind},
    {UPGRADES_BALANCE, "#descLevel1 #descLevel2 #descLevel3", Named::Text},
    {TUTORIALS, "#message", Named::Text},
    {TUTORIALS, "#bubbleSpeakerId", Named::Speaker},
    {PURCHASES, "#displayName", Named::Text},
    {PURCHASES, "#content", Named::Reward},
    {PURCHASES, "#currencyCode", Named::Currency},
    {DAILY_TASKS, "#id", Named::Text, "_desc"},
    {DAILY_TASKS, "#awardEasy #awardMedium #awardHard", Named::Reward},
};

// What the argument of a tutorial's condition stands for: "curLevel(1_1)".
constexpr std::pair<std::string_view, Named> TUTORIAL_ARGUMENTS[] = {
    {"curLevel", Named::Level},
    {"tutSeen", Named::Tutorial},
};

// Every location with a level to play needs all of these, each with "@location_" and the
// location's number behind it.
constexpr std::string_view LOCATION_VALUES =
    "cookerRawTime cookerDoneTime cookerBurnedTime timerRawTime timerDoneTime timerBurnedTime";

// The suffix is appended to the key itself, so the search and the report both use the full name,
// such as "cookerRawTime@location_2". A worksheet that does not exist is passed over, or every
// single key would be reported as well.
void NeedRows(Inspection& game, const SheetFile& sheet, std::string_view column, std::string_view keys,
              std::string_view suffix = {}) {
    for (std::string& key : SplitWords(keys))
        if (sheet.Exists() && !sheet.Find(column, key += suffix))
            game.Report(sheet.header, "there is no row ", Quoted(key), "; the game reads it, so add it");
}

void SheetsAreRead(Inspection& game) {
    for (const ReadSheet& wanted : READ_SHEETS) {
        const SheetFile& sheet = game.MainSheet(wanted.name);
        // The edition is tested first, so outside free-to-play a missing purchase worksheet is not
        // even asked for. If the worksheet is missing, the steps below are skipped.
        if ((wanted.freeToPlayOnly && !game.config.enableFreeToPlay) || !game.Need(sheet)) continue;
        game.Feed(sheet, wanted.read);
        NeedRows(game, sheet, wanted.keyColumn, wanted.neededRows);
        // For the levels, uniqueness is checked on game.levels, the same rows that the other rules
        // walk.
        game.NeedUniqueKeys(wanted.name == LEVELS ? game.levels : sheet, wanted.keyColumn);
    }
}

// The mention keeps its place while its text is replaced by the name to look up, so the report
// points at the cell even when a suffix was added.
void ReferencesLeadSomewhere(Inspection& game) {
    for (const Reference& reference : REFERENCES)
        for (const std::string& column : SplitWords(reference.columns))
            for (const Mention& name : game.MainSheet(reference.sheet).Words(column))
                game.Need(reference.kind, name.Saying(Concat(name.text, reference.suffix)));
}

void MasterValuesAreComplete(Inspection& game) {
    const SheetFile& values = game.MainSheet(MASTER_VALUES);
    for (const Row& level : game.levels.rows) {
        const std::string location = IdPart(level["#level"].text, 0);
        // Cutscenes have nothing to cook, so a location that holds only cutscenes needs no values.
        // For level 2_5 the location is "2" and the suffix "@location_2".
        if (level["#type"].text != C::CUTSCENE_TAG)
            NeedRows(game, values, "#id", LOCATION_VALUES, "@location_" + location);
    }
    for (const Row& row : values.rows) {
        const auto parts = Split(row["#id"].text, '@');
        // One value of a minigame calls for the whole set: if a row has one of these names before
        // its "@", all the others must exist with the same ending. A minigame with no row at all
        // is not reported here.
        if (parts.size() == 2 && std::ranges::count(SplitWords(MinigameLauncher::MASTER_VALUES), parts[0]) > 0)
            NeedRows(game, values, "#id", MinigameLauncher::MASTER_VALUES, '@' + parts[1]);
        // Rows without an id are taken as blank and need no number.
        if (!parts[0].empty() && !ParseWithDecimalComma(row["#value"].text))
            game.Report(row.place, Quoted(row["#value"].text), " is read as 0; write a number");
    }
}

// Only empty cells are reported, whatever the others contain. The #f2p column must be filled in
// every edition, and rows without a parameter are skipped.
void BalanceHasEveryNumber(Inspection& game) {
    for (const Row& row : game.MainSheet(BALANCE).rows)
        for (const auto column : {"#easy", "#medium", "#hard", "#f2p"})
            if (!row["#parameter"].text.empty() && row[column].text.empty())
                game.Report(row.place, "the cell under ", column, " is empty; write a number");
}

void PricesAreNumbers(Inspection& game) {
    for (const Row& row : game.MainSheet(PURCHASES).rows) {
        const std::string code = row["#currencyCode"].text, price = row["#price"].text;
        // Real money, with the code "RC", may have a fraction such as 4.99; every other currency
        // needs a whole number. Rows without a currency are skipped below, whatever their price
        // says.
        const bool isNumber = code == "RC" ? ParseFloat(price).has_value() : ParseInt(price).has_value();
        if (!code.empty() && !isNumber)
            game.Report(row.place, Quoted(price), " is no price; write a number, and a whole one but for real money");
    }
}

// The costs decide how many levels an upgrade has, in the premium edition too.
void UpgradesCostSomething(Inspection& game) {
    for (const Row& row : game.MainSheet(UPGRADES).rows) {
        bool isNeeded = false;
        // The levels are walked from the highest down, because a cost at one level makes all the
        // lower ones necessary. With costs 100, empty, 300, level 3 sets the flag and level 2 is
        // reported. With 100 and two empty cells nothing is, since only level 1 is needed by
        // itself.
        for (const int level : {3, 2, 1}) {
            const Mention cost = row[Concat("#costLevel", level)];
            isNeeded = isNeeded || level == 1 || !cost.text.empty();
            // A text that is no number counts as 0, so it is reported like a missing cost.
            if (isNeeded && ParseInt(cost.text).value_or(0) <= 0)
                game.Report(cost, "level ", level, " cannot be bought; give it a cost above 0");
        }
    }
}

void UpgradesHaveTheirValues(Inspection& game) {
    for (const Row& row : game.MainSheet(UPGRADES).rows) {
        const UpgradeData* const kind = game.balance.FindUpgrade(row["#upgradeId"].text);
        const Row* const values = game.MainSheet(UPGRADES_BALANCE).Find("#upgradeId", row["#upgradeId"].text);
        if (!values) game.Report(row.place, "its kind does nothing; add a row for it to the UpgradesBalance worksheet");
        // An unknown kind gets no report here, because the #upgradeId reference in the table above
        // already covers it.
        if (!kind || !values) continue;
        for (const int level : UPGRADE_LEVELS) {
            // An empty cost means that this level is not sold, so it needs no values.
            if (row[Concat("#costLevel", level)].text.empty()) continue;
            const std::string column = Concat("#valuesLevel", level);
            // This test also guards the one after it, which reads levels[level - 1] and would run
            // past the end if the record had fewer levels. The cast-free std::ssize is signed,
            // like level.
            if (level > std::ssize(kind->levels))
                game.Report(row.place, Quoted(kind->id), " has no level ", level, "; empty that cost");
            else if (const size_t count = kind->levels[level - 1].parameters.size();
                     values->Words(column).size() != count)
                game.Report(values->place, "the record has ", count, " parameters; write as many numbers under ",
                            column);
        }
    }
}

// One for each level, and one for what everybody has.
void UpgradesHaveIcons(Inspection& game) {
    const auto skins = AllIn<UIConfig>(game.configScene);
    // It returns at once, since the next line takes the first UIConfig. If there are several, only
    // that one is looked at.
    if (skins.empty()) return game.Report({"", TemplateFile("UI/UIConfig")}, "upgrades need icons; add a UIConfig");
    const auto& icons = skins.front()->upgradeShopIcons;
    for (const Row& row : game.MainSheet(UPGRADES).rows) {
        const Mention id = row["#uniqueId"];
        const auto drawn = std::ranges::find(icons, id.text, &UIConfig::UpgradeShopIcons::uniqueId);
        // The number of levels sold is the number of costs filled in, so an upgrade with two costs
        // needs a basic icon and at least two for its levels. Surplus icons do no harm.
        const auto levels = std::ranges::count_if(
            UPGRADE_LEVELS, [&](int level) { return !row[Concat("#costLevel", level)].text.empty(); });
        // The test for end comes first, because the two after it read through the iterator.
        if (drawn == icons.end() || !drawn->basicIcon || std::ssize(drawn->iconsForLevels) < levels)
            game.Report(id, Quoted(id.text),
                        " lacks an icon; add one for each level to upgradeShopIcons in UI/UIConfig");
    }
}

// An upgrade that opens a place is looked up by the place's name, in all locations.
void UnlockedPlacesAreUnique(Inspection& game) {
    // It holds the upgrade that was first seen to open each place, across all rows of the
    // worksheet.
    std::map<std::string, std::string> upgradeOfPlace;
    for (const Row& row : game.MainSheet(UPGRADES).rows) {
        const UpgradeData* const kind = game.balance.FindUpgrade(row["#upgradeId"].text);
        const Row* const level = game.levels.Find("#level", row["#unlockLevel"].text);
        // Only kinds that unlock an order target matter here. The level is needed as well, because
        // its gameplay document tells which places exist.
        if (!kind || !level || !kind->AnyLevelHasParam(Parameter::unlockOrderTarget)) continue;
        const SheetFile& places = game.Sheet((*level)["#gameplayDocument"].text, "OrderTargets");
        for (const int number : UPGRADE_LEVELS) {
            for (const Mention& place : row.Words(Concat("#affectedObjectsLevel", number))) {
                if (!places.Find("#object", place.text))
                    game.Report(place, "there is no place ", Quoted(place.text), "; name one of ", places.header.file);
                // try_emplace leaves an existing entry alone and returns it, so the first upgrade
                // keeps the place. An upgrade that lists the same place at levels 1 and 2 meets
                // its own id and passes; a different id is reported.
                if (upgradeOfPlace.try_emplace(place.text, row["#uniqueId"].text).first->second !=
                    row["#uniqueId"].text)
                    game.Report(place, "another upgrade opens a ", Quoted(place.text), "; give each a name of its own");
            }
        }
    }
}

// Only the first word is the goal, and any words after it are left unchecked. An empty cell is
// accepted, and a goal of 0 is not.
void DailyGoalsAreNumbers(Inspection& game) {
    for (const Row& row : game.MainSheet(DAILY_TASKS).rows)
        for (const char* column : {"#paramsEasy", "#paramsMedium", "#paramsHard"})
            if (const auto words = row.Words(column);
                !words.empty() && ParseWholeNumber(words[0].text).value_or(0) <= 0)
                game.Report(words[0], Quoted(words[0].text), " is no goal; begin with a whole number above 0");
}

void TutorialArgumentsLeadSomewhere(Inspection& game) {
    for (const Row& row : game.MainSheet(TUTORIALS).rows) {
        // The tutorial that an event refers to stands in its "tutr" parameter.
        game.Need(Named::Tutorial, row.place.Saying(C::GetTimelineParams(row["#triggerEvent"].text, "event")["tutr"]));
        for (const Mention& condition : row.Words("#conditions")) {
            // "curLevel(1_1)" loses its closing bracket and splits into "curLevel" and "1_1".
            // Conditions without an argument do not give two parts and are passed over, as are
            // names that are not in TUTORIAL_ARGUMENTS.
            const auto parts = Split(ReplaceAll(condition.text, ")", ""), '(');
            for (const auto& [name, kind] : TUTORIAL_ARGUMENTS)
                if (parts.size() == 2 && parts[0] == name) game.Need(kind, condition.Saying(parts[1]));
        }
    }
}

// Each function looks at the worksheets for itself and passes nothing to the next, so a rule can
// be added or taken out by its row alone.
constexpr Rule<Inspection> MAIN_SHEET_RULES[] = {
    {"main sheets", SheetsAreRead},
    {"references", ReferencesLeadSomewhere},
    {"master values", MasterValuesAreComplete},
    {"balance", BalanceHasEveryNumber},
    {"prices", PricesAreNumbers},
    {"upgrade costs", UpgradesCostSomething},
    {"upgrade values", UpgradesHaveTheirValues},
    {"upgrade icons", UpgradesHaveIcons},
    {"unlocked places", UnlockedPlacesAreUnique},
    {"daily goals", DailyGoalsAreNumbers},
    {"tutorials", TutorialArgumentsLeadSomewhere},
};

}  // namespace

// The callers see the rules only through this view; the functions themselves stay private to the
// file.
std::span<const Rule<Inspection>> MainSheetRules() { return MAIN_SHEET_RULES; }
