// The list of levels, and what each of them loads.

#include "check/Rules.h"

#include "check/ContentFiles.h"
#include "check/LevelFiles.h"
#include "core/C.h"
#include "core/MainManager.h"
#include "data/balance/BalanceManager.h"
#include "data/profile/Slot.h"
#include "data/records/UpgradeData.h"
#include "data/sheets/SheetReferences.h"
#include "data/sheets/level/CritterSheet.h"
#include "data/sheets/level/CustomerSheet.h"
#include "data/sheets/level/LevelModifiersSheet.h"
#include "data/sheets/level/OrderTargetsSheet.h"
#include "data/sheets/level/OrdersSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/data/Class.h"
#include "engine/resources/Content.h"

namespace {

using Row = SheetFile::Row;

// The empty text is a type of its own, so a blank cell under #type is valid. Types are compared
// letter by letter, with capitals.
constexpr std::string_view LEVEL_TYPES[] = {
    "", C::SINGLEPLAYER_LEVEL_TAG, C::MULTIPLAYER_LEVEL_TAG, C::MYSTERY_LOCATION_TAG, C::CUTSCENE_TAG, "HnS",
};
// It is taken from the player's profile, so the worksheet is held to the same id that a new
// multiplayer slot starts from.
constexpr std::string_view FIRST_MULTIPLAYER_LEVEL = PlayerProfile::Slot::DEFAULT_MULTIPLAYER_LEVEL;
// The location's number follows: chapters at location 3 need "location_name_3" under #map.
constexpr std::string_view MAP_PREFIX = "location_name_";

// The reader does its work in its constructor, and the object is then thrown away. As a template
// it gives every reader the same signature, so that the table below can point to it.
template <class Reader>
void Read(std::string_view text, std::string_view levelKey, std::string name) {
    const Reader reader(text, levelKey, std::move(name));
}

// The worksheets with a column for each level.
struct LevelColumns {
    std::string_view name;
    void (*read)(std::string_view, std::string_view, std::string);
    // When set, the cells under the level's column also go through NeedGroupNames, since they name
    // groups that may carry a weight.
    bool holdsGroups = false;
};

// A worksheet listed here must exist for every level that HasItsColumns sees, and must have a
// column named after the level's key.
constexpr LevelColumns PER_LEVEL_SHEETS[] = {
    {"Orders", Read<OrdersSheet>, true},           {"Customers", Read<CustomerSheet>, true},
    {"OrderTargets", Read<OrderTargetsSheet>},     {"Critter", Read<CritterSheet>},
    {"LevelModifiers", Read<LevelModifiersSheet>},
};

bool IsCutscene(const Row& level) { return level["#type"].text == C::CUTSCENE_TAG; }

// One rule of a single level, for all of them.
template <void (*CHECK)(Inspection&, const Row&)>
void EachLevel(Inspection& game) {
    // The check is a template argument and not a parameter, so EachLevel<CanBeWon> is an ordinary
    // function that fits the rule table.
    for (const Row& level : game.levels.rows) CHECK(game, level);
}

// The id and the type are judged apart, so one row can get both reports.
void HasIdAndType(Inspection& game, const Row& level) {
    const Mention id = level["#level"], type = level["#type"];
    if (!LevelId(id.text).location) game.Report(id, Quoted(id.text), " is no level id; write it like 2_5 or 2_5b");
    if (std::ranges::count(LEVEL_TYPES, type.text) == 0)
        game.Report(type, "there is no level type ", Quoted(type.text), "; write TM, MP, ML or CS");
}

// The level after the last one is the next row, and must not be a cutscene.
void LevelsStandInOrder(Inspection& game) {
    // It stays true as long as every row so far belonged to location 0.
    bool isAtTop = true;
    for (const Row& level : game.levels.rows) {
        const bool isStoryRow = level["#level"].text.starts_with("0_");
        if (isStoryRow && !IsCutscene(level))
            game.Report(level.place, "location 0 holds cutscenes; give it the type CS");
        if (isStoryRow && !isAtTop)
            game.Report(level.place, "it would become a player's next level; move it to the top");
        // This comes after the test, so the row is judged by those above it. With 0_1, 0_2, 1_1,
        // 0_3 the flag falls at 1_1 and never rises again, and 0_3 is reported.
        isAtTop = isAtTop && isStoryRow;
    }
    // Only the first multiplayer row matters. A list without such rows is accepted.
    const Row* const first = game.levels.Find("#type", C::MULTIPLAYER_LEVEL_TAG);
    if (first && (*first)["#level"].text != FIRST_MULTIPLAYER_LEVEL)
        game.Report(first->place, "several players begin at ", FIRST_MULTIPLAYER_LEVEL, "; make that the first MP row");
}

// What is all story is completed by its end.
void CanBeWon(Inspection& game, const Row& level) {
    // A mystery is exempt only if its gameplay worksheet has no rows. As soon as it has some, it
    // needs star thresholds like a common level.
    const bool isMystery = level["#type"].text == C::MYSTERY_LOCATION_TAG;
    if (IsCutscene(level) || (isMystery && GameplaySheet(game, level, KeyOf(level)).rows.empty())) return;
    for (const char difficulty : {'E', 'M', 'H'}) {
        // Starting from 0 makes the first star cost more than nothing. Empty cells and cells that
        // are no number count as 0 and are reported as well.
        int lower = 0;
        for (const int star : {1, 2, 3}) {
            const std::string column = Concat("#S", star, difficulty);
            const int threshold = ParseInt(level[column].text).value_or(0);
            if (threshold <= lower)
                game.Report(level.place, "the stars must rise; write more than ", lower, " under ", column);
            // The highest threshold so far is kept, not the last one. With 100, 80, 90 both the 80
            // and the 90 are reported, each against 100.
            lower = std::max(lower, threshold);
        }
    }
    // Cutscenes have already returned above, and mysteries are exempt here even when they have
    // gameplay.
    if (game.config.enableFreeToPlay && !isMystery && !Contains(level["#E"].text, "O"))
        game.Report(level.place, "in free-to-play the first win leads nowhere; write an O under #E");
}

// The id must appear as a whole word under #levels in some chapter; which chapter it is does not
// matter here. ChaptersNameTheirLocation checks the other direction.
void BelongsToAChapter(Inspection& game, const Row& level) {
    const Mention id = level["#level"];
    if (std::ranges::count(game.MainSheet(&MainConfig::chaptersWorksheet).Words("#levels"), id.text, &Mention::text) ==
        0)
        game.Report(id, Quoted(id.text), " has no scene to play in; list it in a chapter");
}

void ChaptersNameTheirLocation(Inspection& game) {
    for (const Row& chapter : game.MainSheet(&MainConfig::chaptersWorksheet).rows) {
        const Mention map = chapter["#map"], scene = chapter["#mainScene"], flags = chapter["#flags"];
        if (!flags.text.empty() && flags.text != C::MYSTERY_LOCATION_TAG)
            game.Report(flags, "there is no flag ", Quoted(flags.text), "; write ML or nothing");
        // Map and scene are compared with every level in the chapter. Hence all its levels must
        // share one location: with 2_1 and 3_1 in one chapter, no #map can suit both. A chapter
        // without levels has only its flag checked.
        for (const Mention& level : chapter.Words("#levels")) {
            const int location = LevelId(level.text).location.value_or(-1);
            if (map.text != Concat(MAP_PREFIX, location))
                game.Report(map, "its levels lie at location ", location, "; write ", MAP_PREFIX, location,
                            " under #map");
            // The scene's name carries the location in front, so levels at location 2 need a main
            // scene that begins with "2_".
            if (MainManager::SplitLocationName(scene.text) != location)
                game.Report(scene, "its levels lie at location ", location, "; name a main scene that begins with ",
                            location, '_');
        }
    }
}

// The layout is found by the level's id alone, so renaming a level means renaming its template
// too. Additional levels are let off.
void HasALayout(Inspection& game, const Row& level) {
    const Mention id = level["#level"];
    const std::string file = TemplateFile(Concat(MainManager::LEVEL_DIRECTORY_PATH, '/', id.text));
    if (!LevelId::IsAdditional(id.text) && !Content::Locate(file))
        game.Report(id, "the level has no layout; add ", file);
}

// A level may go without intro and outro, and a cutscene or a mystery needs only one script of the three.
void HasItsScripts(Inspection& game, const Row& level) {
    const auto hasRows = [](const SheetFile* script) { return !script->rows.empty(); };
    // A script without rows counts as nothing to play. The report stands at the level's row and
    // names the file to fill.
    const auto need = [&](const SheetFile& script) {
        if (!hasRows(&script))
            game.Report(level.place, "there is nothing to play; write rows into ", script.header.file);
    };
    const auto scripts = ScriptsOf(game, level);
    const bool anyWillDo = IsCutscene(level) || level["#type"].text == C::MYSTERY_LOCATION_TAG;
    // One script with rows is enough here. If all are empty only the first is reported, which is
    // the intro, so the maintainer gets one task and not three.
    if (anyWillDo && std::ranges::none_of(scripts, hasRows)) need(*scripts.front());
    // A common level must have its gameplay script, whatever its intro and outro hold.
    if (!anyWillDo) need(GameplaySheet(game, level, KeyOf(level)));
    // The cell names a further worksheet in the level's gameplay document. It must have rows as
    // well, even for a cutscene or a mystery.
    if (!level["#replayable"].text.empty()) need(GameplaySheet(game, level, level["#replayable"].text));
}

// What journal and gallery show.
bool IsOfTheStory(const Row& level) {
    // Cutscenes do count as story, so they need a title and miniatures although they have no
    // briefing.
    const std::string& id = level["#level"].text;
    return level["#type"].text != C::MULTIPLAYER_LEVEL_TAG && id != MainManager::CREDITS_LEVEL_ID &&
           !LevelId::IsAdditional(id);
}

// The keys are built from the full id: level 2_5 needs "ui_briefing_content_2_5" and
// "story_title_2_5". Saying puts the key into the mention, so the report still points at the
// level's cell.
void HasItsTexts(Inspection& game, const Row& level) {
    const Mention id = level["#level"];
    if (!IsCutscene(level)) game.Need(Named::Text, id.Saying("ui_briefing_content_" + id.text));
    if (IsOfTheStory(level)) game.Need(Named::Text, id.Saying("story_title_" + id.text));
}

void HasItsMiniatures(Inspection& game, const Row& level) {
    if (!IsOfTheStory(level)) return;
    for (const std::string_view part : {"Intro", "Outro"}) {
        // The picture is named by the full id but the worksheet by the key: level 2_4b has the
        // worksheet "Intro 4b" and the picture "2_4b_Intro.jpg".
        const std::string name = Concat(level["#level"].text, '_', part);
        const SheetFile& script = game.Sheet(level["#storyDocument"].text, Concat(part, ' ', KeyOf(level)));
        // A script without rows has no scene to show, so it needs no picture.
        if (!script.rows.empty() && !Content::Locate(Concat("resources/SceneMiniatures/", name, ".jpg")))
            game.Report(script.header,
                        "the gallery leaves this scene out; photograph it with tools/pictures/miniatures.py, as ",
                        name);
    }
}

// It looks for group names that would be mistaken for weights. "2*cake" is fine: the weight "2*"
// is cut off and "cake" remains. A number without "*" or "%" after it is reported, and so is a
// second weight behind the first, as in "2*3*cake".
void NeedGroupNames(Inspection& game, const SheetFile& sheet, std::string_view column) {
    for (const Mention& entry : sheet.Words(column)) {
        std::string_view group = entry.text;
        const bool hasWeight = RandomExpr::TakeWeight(group).has_value();
        // TakeWeight shortens the view from the front, so the difference in length is the weight:
        // for "2*cake" that is 6 - 4 = 2 characters. It must be worked out before the second
        // TakeWeight below, which may shorten the group again.
        const std::string_view weight = std::string_view(entry.text).substr(0, entry.text.size() - group.size());
        if (hasWeight && (weight.find_first_of("*%") == weight.npos || RandomExpr::TakeWeight(group)))
            game.Report(entry, Quoted(entry.text),
                        " begins like a weight; start a group's name with a letter, after \"2*\" for a weight");
    }
}

// For level 2_4b the column is "#4b". Each worksheet is handled on its own, so a fault in Orders
// does not hide one in Customers.
void HasItsColumns(Inspection& game, const Row& level) {
    const std::string key = KeyOf(level), column = '#' + key;
    for (const LevelColumns& wanted : PER_LEVEL_SHEETS) {
        const SheetFile& sheet = GameplaySheet(game, level, wanted.name);
        if (!game.Need(sheet)) continue;
        if (!sheet.HasColumn(column)) {
            game.Report(sheet.header, "there is no column for level ", level["#level"].text, "; add ", Quoted(column));
            // Without the column the reader would have nothing of this level to read, so one
            // report is enough.
            continue;
        }
        // The reader also needs the level's key, which Feed does not pass, so the lambda adds it.
        game.Feed(sheet, [&](std::string_view text, std::string name) { wanted.read(text, key, std::move(name)); });
        if (wanted.holdsGroups) NeedGroupNames(game, sheet, column);
        for (const Mention& name : sheet.Words("#object"))
            if (name.text.find_first_of("\"\\") != std::string::npos)
                game.Report(name, "the name would break a saved game; leave out quotes and backslashes");
    }
}

// An item counts as new when the cell to its left is empty.
void OrderColumnsStandInPlayOrder(Inspection& game) {
    // Levels can share a gameplay document, so the last column is remembered for each Orders
    // worksheet separately. The address is the key, which works because the same worksheet is
    // returned as the same object.
    std::map<const SheetFile*, ptrdiff_t> lastColumn;
    for (const Row& level : game.levels.rows) {
        const SheetFile& orders = GameplaySheet(game, level, "Orders");
        const std::string name = '#' + KeyOf(level);
        const ptrdiff_t column = std::ranges::find(orders.columns, name) - orders.columns.begin();
        // HasColumn comes first, so a level without a column leaves the memory alone. The exchange
        // stores the new position and compares the old: after columns 3 and 5, column 4 is
        // reported, and the next level is compared with 4. A worksheet's first level is compared
        // with 0 and cannot fail.
        if (orders.HasColumn(name) && std::exchange(lastColumn[&orders], column) > column)
            game.Report(orders.header, "the column ", name,
                        " stands too far left; put the levels in the order of play");
    }
}

// The flag must match exactly, so asking with false finds additions and asking with true finds
// factors. An unknown kind changes nothing.
bool Changes(const UpgradeData* kind, std::string_view parameter, bool asMultiplier) {
    if (!kind) return false;
    for (const UpgradeLevelData& level : kind->levels)
        for (const auto& changed : level.parameters)
            if (EnumName(changed.parameter) == parameter && changed.isMultiplier == asMultiplier) return true;
    return false;
}

bool SomeUpgradeHas(const Inspection& game, std::string_view parameter, bool asMultiplier) {
    return std::ranges::any_of(game.balance.possibleUpgrades,
                               [&](auto& kind) { return Changes(kind.get(), parameter, asMultiplier); });
}

// "cookingTime@Oven", by an upgrade that the level's location sells.
bool IsMultiplied(const Inspection& game, const Row& level, std::string_view modifier) {
    // Without an "@" both ends of the list are the same word, the parameter itself.
    const auto parts = Split(modifier, '@');
    for (const Row& upgrade : game.MainSheet(&MainConfig::upgradesWorksheet).rows) {
        // The underscore keeps location 1 from matching level 11_2, which begins with "11_" and
        // not with "1_".
        if (!level["#level"].text.starts_with(upgrade["#locationNumber"].text + '_')) continue;
        if (!Changes(game.balance.FindUpgrade(upgrade["#upgradeId"].text), parts.front(), true)) continue;
        // The object may be listed under any of the three levels. One hit is enough, since the
        // player could own that upgrade while playing the level.
        for (const int number : {1, 2, 3})
            if (std::ranges::count(upgrade.Words(Concat("#affectedObjectsLevel", number)), parts.back(),
                                   &Mention::text) > 0)
                return true;
    }
    return false;
}

void ModifiersAreKnown(Inspection& game, const Row& level) {
    for (const Mention& modifier : GameplaySheet(game, level, "LevelModifiers").Words("#modifier")) {
        const std::string name = Split(modifier.text, '@').front();
        if (!SheetReferences::IsModifier(modifier.text)) {
            game.Report(modifier, "there is no parameter ", Quoted(modifier.text),
                        "; name one of BalanceManager, or one of Parameter with \"@\" and an object");
            // The checks below look the parameter up by name, so an unknown one gets this report
            // only.
            continue;
        }
        if (IsMultiplied(game, level, modifier.text))
            game.Report(modifier, "an upgrade multiplies ", name,
                        ", which makes this a factor too; change another parameter");
        // The two are equal only when there is no "@", that is for a parameter of the whole game
        // and not of one object. Such a parameter needs its row in Balance.
        if (name == modifier.text && !game.MainSheet(&MainConfig::balanceWorksheet).Find("#parameter", name))
            game.Report(modifier, Quoted(name),
                        " has no normal value to add to; give it a row in the Balance worksheet");
    }
}

// All possible upgrades are taken together, so two different kinds clash as well, one adding to a
// parameter and the other multiplying it. The report therefore names the parameter and not a kind.
void UpgradesAddOrMultiply(Inspection& game) {
    for (const EnumEntry& parameter : EnumEntries<Parameter>())
        if (SomeUpgradeHas(game, parameter.name, true) && SomeUpgradeHas(game, parameter.name, false))
            game.Report(game.InConfig("possibleUpgrades"), "upgrades both add to ", parameter.name,
                        " and multiply it; choose one way");
}

// Rules wrapped in EachLevel judge one row at a time. The others stand bare because they compare
// rows with each other or walk another list. A function without a row here is never run.
constexpr Rule<Inspection> LEVEL_RULES[] = {
    {"level ids", EachLevel<HasIdAndType>},
    {"level order", LevelsStandInOrder},
    {"goals", EachLevel<CanBeWon>},
    {"levels in chapters", EachLevel<BelongsToAChapter>},
    {"chapters", ChaptersNameTheirLocation},
    {"layouts", EachLevel<HasALayout>},
    {"scripts", EachLevel<HasItsScripts>},
    {"level texts", EachLevel<HasItsTexts>},
    {"miniatures", EachLevel<HasItsMiniatures>},
    {"level columns", EachLevel<HasItsColumns>},
    {"order of columns", OrderColumnsStandInPlayOrder},
    {"modifiers", EachLevel<ModifiersAreKnown>},
    {"multipliers", UpgradesAddOrMultiply},
};

}  // namespace

// The table is constant and outlives every caller, so a view of it is enough.
std::span<const Rule<Inspection>> LevelRules() { return LEVEL_RULES; }
