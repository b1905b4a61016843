// What the rows of the scripts name.

#include "check/Rules.h"

#include "check/LevelFiles.h"
#include "core/MainManager.h"
#include "data/sheets/level/CustomerSheet.h"
#include "data/sheets/level/OrdersSheet.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/skeletons/Rig.h"
#include "engine/video/VideoClip.h"
#include "level/Critter.h"
#include "level/Minigame.h"
#include "level/props/Togglable.h"
#include "level/timeline/RowKind.h"
#include "level/timeline/SpawnPoint.h"
#include "level/timeline/rows/TimelineEventACT.h"
#include "level/timeline/rows/TimelineEventORDER.h"
#include "meta/achievements/StoryAchievement.h"
#include "meta/achievements/StoryAchievementDisplay.h"
#include "presentation/audio/ClipSet.h"
#include "world/actors/AnimationString.h"
#include "world/items/Item.h"
#include "world/places/OrderTarget.h"
#include "world/places/OrderTargetVariantSwitch.h"
#include "world/stations/Stocker.h"

namespace {

// What a script can look for in its place.
enum class Thing { Object, Actor, PathTarget, OrderTarget, Prop, Stock, Item, Critter, Minigame, SpawnPoint, Sound };

// ScriptRow::Need indexes this by the number of the kind, so the nouns must keep the order of
// Thing: Stock is 5 and finds "stocker". A new kind needs its noun at the same position.
constexpr std::string_view THING_NOUNS[] = {"object",         "actor",       "path target", "place for guests",
                                            "togglable prop", "stocker",     "item",        "critter",
                                            "minigame",       "spawn point", "sound"};

// Holds pairs of kind and name, so one name can stand for several kinds at once, and adding the
// same pair again changes nothing.
class Things {
public:
    bool Has(Thing kind, const std::string& name) const { return _names.contains({kind, name}); }
    void Add(Thing kind, const std::string& name) { _names.emplace(kind, name); }
    void Add(const Things& others) { _names.insert(others._names.begin(), others._names.end()); }

    void AddAllBelow(Object& root) {
        // The callback answers false for each object, so the search never settles on one and goes
        // on until it has handed over all that it reaches.
        root.FindFirst(Reach::Everything, [this](Object& object) {
            AddObject(object);
            return false;
        });
    }

private:
    void AddObject(Object& object) {
        // The first role applies to any object, the others only where the component is there. An
        // object "Bar" with an Actor and a Stocker is thus entered three times, as object, actor
        // and stocker.
        const std::pair<Thing, bool> roles[] = {
            {Thing::Object, true},
            {Thing::Actor, object.Get<Actor>()},
            {Thing::PathTarget, object.Get<PathTarget>()},
            {Thing::OrderTarget, object.Get<OrderTarget>()},
            {Thing::Prop, object.Get<Togglable>()},
            {Thing::Stock, object.Get<Stocker>()},
            {Thing::Item, object.Get<Item>()},
            {Thing::Critter, object.Get<Critter>()},
            {Thing::Minigame, object.Get<Minigame>()},
            {Thing::SpawnPoint, object.Get<SpawnPoint>()},
        };
        for (const auto& [kind, applies] : roles)
            if (applies) Add(kind, object.name);
        // Such an object can also be asked for by its tag, which is entered beside its name.
        if (object.Get<OrderTargetVariantSwitch>()) Add(Thing::OrderTarget, object.tag);
        // Sounds go by the names of the clips, not by that of the object which holds them; empty
        // slots in the list are passed over.
        if (ClipSet* const sounds = object.Get<ClipSet>())
            for (const auto& clip : sounds->clips)
                if (clip) Add(Thing::Sound, clip->Name());
    }

    std::set<std::pair<Thing, std::string>> _names;
};

// One row under the checker's eye, in the level that plays it.
struct ScriptRow {
    // An empty name is no mistake here, so callers can hand over optional cells and parameters
    // without testing them first.
    void Need(Thing kind, const Mention& name) const {
        if (!name.text.empty() && !things.Has(kind, name.text))
            game.Report(name, "there is no ", THING_NOUNS[static_cast<int>(kind)], ' ', Quoted(name.text),
                        " in the level; name one of its scene, its layout or its SPAWN rows");
    }

    // These are all references, so a ScriptRow must not outlive the sheets and Things it was made
    // from. ScriptsNameWhatExists makes a fresh one for each row and drops it after the check.
    Inspection& game;
    const Things& things;
    const CustomerSheet& customers;
    const OrdersSheet& orders;
    const SheetFile::Row& cells;
};

using Words = std::vector<Mention>;
using CellRule = void (*)(const ScriptRow&, const Words&);

// "Mara" of "Mara(igi)".
Mention MainValue(const Mention& word) { return word.Saying(word.text.substr(0, word.text.find_first_of("(@", 1))); }

// Stands in CELL_RULES for a cell that is not checked there, so that CheckScriptRow can call all
// three functions without testing for null.
void AnyWords(const ScriptRow&, const Words&) {}

// The kind is a template argument, not a parameter, so that each instance fits the CellRule
// pointer and can stand in the constexpr table.
template <Thing KIND>
void ThingNames(const ScriptRow& row, const Words& words) {
    for (const Mention& word : words) row.Need(KIND, MainValue(word));
}

// Unlike ThingNames, this asks the whole game and not the level's Things, and it takes the word as
// it stands, with no part in brackets cut off.
template <Named KIND>
void ContentNames(const ScriptRow& row, const Words& words) {
    for (const Mention& word : words) row.game.Need(KIND, word);
}

// The loader fetches a template for each, also for one that stands in the scene.
void Newcomers(const ScriptRow& row, const Words& words) {
    // Saying puts another text into the mention but keeps its place, so a complaint about the
    // derived template name still points to the script's row.
    for (const Mention& word : words)
        row.game.Need(Named::Actor, word.Saying(C::GetActorTemplateName(MainValue(word).text)));
}

// An operative needs two things: the actor's template, as any newcomer does, and a spawn point in
// the level whose name is the prefix followed by the main value of the word.
void NewOperatives(const ScriptRow& row, const Words& words) {
    Newcomers(row, words);
    for (const Mention& word : words)
        row.Need(Thing::SpawnPoint, word.Saying(Concat(SpawnPoint::NAME_PREFIX, MainValue(word).text)));
}

void Guests(const ScriptRow& row, const Words& words) {
    for (const Mention& word : words) {
        // A word that begins with # is not looked up among the customers at all.
        if (word.text.starts_with('#')) continue;
        // The bool serves as a count: it is 1 for a word with a leading @ and 0 otherwise, so
        // "@regulars" is looked up as "regulars" and "regulars" stays whole. Each guest found is
        // then checked as a newcomer, at the place of the original word.
        for (const std::string& guest : row.customers.GetAll(word.text.substr(word.text.starts_with('@'))))
            Newcomers(row, {word.Saying(guest)});
    }
}

void OrderedItems(const ScriptRow& row, const Words& words) {
    for (const Mention& word : words) {
        // The separator can stand between the orders as a word of its own; it names no item.
        if (word.text == ToText(C::ORDER_SEQUENCE_SEPARATOR)) continue;
        // One word can stand for several items, so each is checked by itself: it must be in the
        // level, and it must not be among those that the Orders worksheet disables. Both
        // complaints can come for the same item.
        for (const std::string& item : row.orders.GetAll(word.text)) {
            row.Need(Thing::Item, word.Saying(item));
            if (row.orders.Disabled().Contains(item))
                row.game.Report(word, "the level does not offer ", Quoted(item),
                                "; fill its cell of the Orders worksheet");
        }
    }
}

// Takes the cell itself instead of the given words, because a place with its parameters may have
// spaces inside, which would tear it apart.
void GuestPlaces(const ScriptRow& row, const Words&) {
    const Mention cell = row.cells["#place"];
    // Joining the words with nothing between them removes the spaces; only then is the text cut at
    // the separator into one piece per place.
    for (const std::string& place : Split(Join(SplitWords(cell.text), ""), C::ORDER_SEQUENCE_SEPARATOR)) {
        const auto params = C::GetTimelineParams(place, "place");
        // Both the place itself and the target parameter must be places for guests, unless they
        // name a category, which is no single object of the level.
        for (const std::string& name : {params.at("place"), Stage::Param(params, C::TARGET_ID)})
            if (!TimelineEventORDER::IsCategory(name)) row.Need(Thing::OrderTarget, cell.Saying(name));
        row.Need(Thing::Item, cell.Saying(Stage::Param(params, C::KEY_ID)));
    }
}

void Marks(const ScriptRow& row, const Words& words) {
    for (const Mention& word : words) {
        // Only what stands before the first separator says where the mark is; the rest of the word
        // is not looked at.
        const Mention place = word.Saying(Split(word.text, C::TIMELINE_SHEET_SEPARATOR).front());
        // A text that can be read as a location needs no object in the level, so only the others
        // are looked up as path targets.
        if (!TimelineSheet::TryParseLocation(place.text)) row.Need(Thing::PathTarget, place);
    }
}

void PropsOrActors(const ScriptRow& row, const Words& words) {
    // An actor of that name settles it. If there is neither, the complaint speaks of a missing
    // togglable prop.
    for (const Mention& word : words)
        if (!row.things.Has(Thing::Actor, word.text)) row.Need(Thing::Prop, word);
}

// A walk needs its animation in every facing; anything else, in the facing that it names.
void NeedAnimation(const ScriptRow& row, const std::string& actorName, const Mention& word, bool isWalk) {
    // The animations are looked up in the actor's template, not in the object that stands in the
    // scene.
    const auto original = Resources::Load<Template>("Actors/" + C::GetActorTemplateName(actorName));
    const Actor* const actor = original ? original->Root()->Get<Actor>() : nullptr;
    const auto asked = AnimationString::Parse(word.text);
    // Without a template, an Actor at its root or an animation name there is nothing to compare,
    // so this ends without a complaint.
    if (!actor || asked.name.empty()) return;
    const std::vector<SkeletonType> walking = {SkeletonType::S, SkeletonType::E, SkeletonType::N};
    // A walk goes through S, E and N and can bring up to three complaints. Anything else is tried
    // once, in the facing given in the word or, if it gives none, in that of a default Facing.
    for (const SkeletonType type : isWalk ? walking : std::vector{asked.facing.value_or(Facing()).type}) {
        const auto rig = actor->GetSkeletonDataAsset(type);
        // A facing for which the actor has no rig is passed over; only a rig that lacks the
        // animation is reported.
        if (rig && !rig->FindAnimation(asked.name))
            row.game.Report(word, actorName, " has no animation ", Quoted(asked.name),
                            "; name one of the actor's rigs");
    }
}

void Emotes(const ScriptRow& row, const Words& words) {
    for (const Mention& word : words) {
        // The mark is not part of the animation's name. Used as a number, isWalk is 1 or 0, so
        // substr drops one character from a marked word and none from another.
        const bool isWalk = word.text.starts_with(TimelineEventACT::WALK_MARK);
        // Every word of the cell is held against the first actor named in the row, even if the row
        // names more.
        NeedAnimation(row, Split(row.cells["#actor"].text, ' ').front(), word.Saying(word.text.substr(isWalk)), isWalk);
    }
}

void AnimationOfEach(const ScriptRow& row, const Words& words) {
    // The first animation belongs to the first actor, the second to the second, and so on. With
    // three actors and two animations only two pairs are checked; whatever is left over on either
    // side is ignored.
    const Words actors = row.cells.Words("#actor");
    for (size_t i = 0; i < std::min(actors.size(), words.size()); ++i)
        NeedAnimation(row, actors[i].text, words[i], false);
}

// The folder serves both to load the resource and to tell where to add it, so it is given relative
// to resources/ and without a closing slash.
template <class Kind>
void NeedResources(const ScriptRow& row, const Words& words, std::string_view folder) {
    for (const Mention& word : words)
        if (!Resources::Load<Kind>(Concat(folder, '/', word.text)))
            row.game.Report(word, "there is no ", Quoted(word.text), "; add it to resources/", folder);
}

void Films(const ScriptRow& row, const Words& words) { NeedResources<VideoClip>(row, words, "Movies"); }

void Awards(const ScriptRow& row, const Words& words) {
    NeedResources<Sprite>(row, words, C::TIMELINE_EVENT_AWARD_IMAGE_PATH);
}

void Posters(const ScriptRow& row, const Words& words) {
    for (const Mention& word : words) row.game.Need(Named::Poster, MainValue(word));
}

// Each word is tried by itself, so a cell may hold several numbers, as the #place of a CAMERA row
// can.
void Numbers(const ScriptRow& row, const Words& words) {
    for (const Mention& word : words)
        if (!ParseFloat(word.text)) row.game.Report(word, Quoted(word.text), " is no number; write it like 2 or -1.5");
}

// Reads the whole cell and not its words, so that a cell left empty or holding "2 3" is judged as
// one text instead of word by word.
void OneCount(const ScriptRow& row, const Words&) {
    const Mention cell = row.cells["#arg"];
    if (!ParseInt(cell.text)) row.game.Report(cell, Quoted(cell.text), " is no count; write a whole number");
}

// Whom a row fetches, and what the guests among them want.
void CheckNewcomers(const ScriptRow& row, Brings whom) {
    // What a row brings comes from its RowKind and is checked apart from CELL_RULES, so a keyword
    // can be subject to both. For guests, the #arg and #place cells are read as their orders and
    // places as well.
    const Words actors = row.cells.Words("#actor");
    switch (whom) {
        case Brings::Nobody:
            return;
        case Brings::Cast:
            return Newcomers(row, actors);
        case Brings::Operatives:
            return NewOperatives(row, actors);
        case Brings::Guests:
            Guests(row, actors);
            OrderedItems(row, row.cells.Words("#arg"));
            GuestPlaces(row, row.cells.Words("#place"));
    }
}

// What the other cells of a row stand for. Keywords that name nothing are left out.
struct CellRules {
    // Several keywords can share a line, parted by single spaces. CheckScriptRow compares whole
    // pieces, so TUTORIAL does not match TUTORIAL_HINT.
    std::string_view keywords;
    CellRule actor = AnyWords, arg = AnyWords, place = AnyWords;
};

// The functions stand in the order #actor, #arg, #place, and those left out accept anything.
// INVENTORY, for example, wants actors in #actor and one whole number in #arg, while its #place is
// free. The line with empty keywords is meant for rows that have none.
constexpr CellRules CELL_RULES[] = {
    {"SPAWN", AnyWords, AnimationOfEach, Marks},
    {"ACT ACT_R DIALOGUE TELEPORT DESPAWN", ThingNames<Thing::Actor>, Emotes, Marks},
    {"ATTACH DETACH", ThingNames<Thing::Object>, ThingNames<Thing::Object>},
    {"INIT_SC", AnyWords, AnyWords, ThingNames<Thing::PathTarget>},
    {"INVENTORY", ThingNames<Thing::Actor>, OneCount},
    {"STOCKER", ThingNames<Thing::Stock>, OneCount},
    {"", AnyWords, OrderedItems, GuestPlaces},
    {"STATE", Guests},
    {"TOGGLE", PropsOrActors},
    {"SCENE", ContentNames<Named::Scene>},
    {"CLICKABLE_ACTOR", ThingNames<Thing::Actor>, AnyWords, ThingNames<Thing::PathTarget>},
    {"TRY_REACH_TARGET", ThingNames<Thing::Actor>, Emotes, ThingNames<Thing::PathTarget>},
    {"CRITTER", ThingNames<Thing::Critter>},
    {"MINIGAME QTE POPUP", ThingNames<Thing::Actor>, ThingNames<Thing::Minigame>},
    {"CAMERA", AnyWords, AnyWords, Numbers},
    {"THEME", ContentNames<Named::Theme>},
    {"SOUND", AnyWords, ThingNames<Thing::Sound>},
    {"VIDEO", AnyWords, Films},
    {"AWARD", AnyWords, Awards},
    {"ACHIEVEMENT", AnyWords, Posters},
    {"TUTORIAL", ThingNames<Thing::Object>, OneCount},
    {"TUTORIAL_HINT", ThingNames<Thing::Object>, AnyWords, ThingNames<Thing::Object>},
};

// A condition must pass three tests: it can be read, it is about difficulty, and each of its
// values is a known difficulty, a known game type or empty. One bad value, as in diff(e,x) with an
// unknown x, brings a complaint about the whole word.
void NeedKnownConditions(const ScriptRow& row) {
    const auto isKnown = [](const std::string& value) {
        return value.empty() || value == TimelineSheet::GAMETYPE_F2P || value == TimelineSheet::GAMETYPE_PREMIUM ||
               std::ranges::count(TimelineSheet::DIFFICULTIES, value) > 0;
    };
    for (const Mention& word : row.cells.Words("#cond")) {
        const auto condition = TimelineSheet::TryParseCondition(word.text);
        if (!condition || condition->type != TimelineSheet::COND_DIFFICULTY ||
            !std::ranges::all_of(condition->wantedValues, isKnown))
            row.game.Report(word, Quoted(word.text), " is no condition; write it like diff(e,m) or diff(h,f2p)");
    }
}

void CheckScriptRow(const ScriptRow& row) {
    const std::string keyword = KeywordOf(row.cells);
    const RowKind& kind = RowKind::Of(keyword);
    // An unknown keyword is reported but does not end the check; the text, times and conditions of
    // the row are still looked at.
    if (!kind.IsKnown())
        row.game.Report(row.cells["#event"], "there is no keyword ", Quoted(keyword), "; docs/levels.md lists them");
    CheckNewcomers(row, kind.brings);
    // The loop does not stop at a match, so a keyword that stood in two lines of the table would
    // have both applied.
    for (const CellRules& rules : CELL_RULES) {
        if (std::ranges::count(Split(rules.keywords, ' '), keyword) == 0) continue;
        rules.actor(row, row.cells.Words("#actor"));
        rules.arg(row, row.cells.Words("#arg"));
        rules.place(row, row.cells.Words("#place"));
    }
    row.game.Need(Named::Text, row.cells["#text"]);
    // Times are checked whatever the keyword is.
    for (const char* column : {"#delay", "#duration"}) Numbers(row, row.cells.Words(column));
    if (keyword == "DIALOGUE" && row.cells["#text"].text.empty())
        row.game.Report(row.cells["#event"], "this DIALOGUE says nothing; give it a #text, or make it an ACT");
    NeedKnownConditions(row);
}

// Finds what a level holds. Each scene is read once; its own mistakes are told by the rules about files.
class Stocktaker {
public:
    Things Of(const Inspection& game, const SheetFile::Row& level) {
        // This copies the remembered scene. What the layout and the rows add below belongs to this
        // level alone and must not get into the entry that other levels share.
        Things things = InScene(MainSceneOf(game, level));
        if (const auto layout = LayoutOf(level)) things.AddAllBelow(*layout->Root());
        // All rows of all scripts are gathered before any is checked, so a row may name an actor
        // that only a later row or another script brings.
        for (const SheetFile* script : ScriptsOf(game, level))
            for (const SheetFile::Row& row : script->rows) AddWhatItBrings(row, things);
        return things;
    }

private:
    void AddWhatItBrings(const SheetFile::Row& row, Things& things) {
        const std::string keyword = KeywordOf(row);
        const Brings whom = RowKind::Of(keyword).brings;
        for (const Mention& word : row.Words("#actor")) {
            // A SCENE row makes everything in the scene that it names available to the whole
            // level.
            if (keyword == "SCENE") things.Add(InScene(word.text));
            if (whom != Brings::Cast && whom != Brings::Operatives) continue;
            // Newcomers count as objects too, so that rows such as ATTACH, which look for objects,
            // can name them. Guests are not entered.
            for (const Thing kind : {Thing::Actor, Thing::Object}) things.Add(kind, MainValue(word).text);
        }
    }

    // The reference stays good while further scenes are read, since a std::map does not move its
    // entries.
    const Things& InScene(const std::string& name) {
        const auto [entry, isNew] = _scenes.try_emplace(name);
        Things& things = entry->second;
        const auto addAll = [&](const Scene& scene) {
            for (Object* root : scene.Roots()) things.AddAllBelow(*root);
        };
        // A scene that does not exist leaves an empty entry, so it is neither looked for again nor
        // the cause of an error here.
        if (isNew && Scenes::Exists(name)) Scenes::Inspect(name, addAll);
        return things;
    }

    std::map<std::string, Things> _scenes;
};

void ScriptsNameWhatExists(Inspection& game) {
    // Kept outside the loop, so that levels which share a scene also share what was read from it.
    Stocktaker stocktaker;
    for (const SheetFile::Row& level : game.levels.rows) {
        Things things;
        // The sheets can only be made inside the callback, so they wait here as optionals. The
        // loop below dereferences them and so relies on both having been filled.
        std::optional<CustomerSheet> customers;
        std::optional<OrdersSheet> orders;
        ComplaintsOf([&] {
            things = stocktaker.Of(game, level);
            customers.emplace(GameplaySheet(game, level, "Customers").source, KeyOf(level), "");
            orders.emplace(GameplaySheet(game, level, "Orders").source, KeyOf(level), "");
        });
        for (const SheetFile* script : ScriptsOf(game, level))
            for (const SheetFile::Row& row : script->rows) CheckScriptRow({game, things, *customers, *orders, row});
    }
}

// Gathers two sets first, the titles awarded by the scripts of all levels and those on display in
// the wall's scene, and then holds every poster of the configuration against both. The two
// complaints are independent, so one poster can get both.
void PostersCanBeWonAndSeen(Inspection& game) {
    std::set<std::string> awarded, shown;
    for (const SheetFile::Row& level : game.levels.rows)
        for (const SheetFile* script : ScriptsOf(game, level))
            for (const SheetFile::Row& row : script->rows)
                if (KeywordOf(row) == "ACHIEVEMENT")
                    for (const Mention& word : row.Words("#arg")) awarded.insert(MainValue(word).text);
    Scenes::Inspect("story_achievements", [&](const Scene& wall) {
        for (const auto* display : AllIn<StoryAchievementDisplay>(wall)) shown.insert(display->achievementTitle);
    });
    for (const StoryAchievement* poster : AllIn<StoryAchievement>(game.configScene)) {
        const Mention title = game.InConfig(poster->title);
        game.Need(Named::Text, title);
        if (!awarded.contains(title.text))
            game.Report(title, "nobody can win the poster ", Quoted(title.text), "; award it by an ACHIEVEMENT row");
        if (!shown.contains(title.text))
            game.Report(title, "the poster ", Quoted(title.text), " hangs nowhere; add it to UI/Menus/Posters/Wall");
    }
}

constexpr Rule<Inspection> SCRIPT_RULES[] = {
    {"names in scripts", ScriptsNameWhatExists},
    {"posters", PostersCanBeWonAndSeen},
};

}  // namespace

// The table lives as long as the program, so the span stays valid for whoever keeps it.
std::span<const Rule<Inspection>> ScriptRules() { return SCRIPT_RULES; }
