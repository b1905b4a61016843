// Each level's scene, with its layout in it, can be played.

#include "check/Rules.h"

#include "check/ContentFiles.h"
#include "check/LevelFiles.h"
#include "core/C.h"
#include "engine/base/Enum.h"
#include "engine/scene/Template.h"
#include "engine/skeletons/Rig.h"
#include "level/Critter.h"
#include "level/Root.h"
#include "level/timeline/RowKind.h"
#include "minigames/MinigameLauncher.h"
#include "world/actors/AnimationString.h"
#include "world/paths/Movement.h"
#include "world/paths/Node.h"
#include "world/paths/NodeGraph.h"
#include "world/places/Chair.h"
#include "world/places/OrderTargetBoat.h"
#include "world/places/OrderTargetChangingRoom.h"
#include "world/places/OrderTargetParking.h"
#include "world/places/OrderTargetSlot.h"
#include "world/places/OrderTargetVariantSwitch.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/ServicePoint.h"

namespace {

// One level's place under the checker's eye.
struct Venue {
    // Searches the scene again on each call, so a list taken earlier does not show what is added
    // afterwards.
    template <class T>
    std::vector<T*> All() const {
        return AllIn<T>(scene);
    }

    // Goes by the name of the object, not of the component. If several objects with a `T` share
    // the name, the first one found wins; with none the result is null, which callers have to
    // test.
    template <class T>
    T* Named(std::string_view name) const {
        for (T* candidate : All<T>())
            if (candidate->object->name == name) return candidate;
        return nullptr;
    }

    // The message opens with the quoted object name, so `parts` must carry on that sentence:
    // "would stay dirty" on an object Table reads as "Table" would stay dirty.
    void Report(const Component& at, const auto&... parts) const {
        game.Report({at.object->name, SceneFile(scene.name)}, Quoted(at.object->name), ' ', parts...);
    }

    const SheetFile& Sheet(std::string_view name) const { return GameplaySheet(game, level, name); }
    std::string Column() const { return '#' + KeyOf(level); }

    // The objects of a per-level worksheet that take part in this level.
    std::vector<Mention> Listed(std::string_view sheet) const {
        // A row takes part as soon as its cell in this level's column holds any text. The mentions
        // returned are the cells of "#object", so a later complaint can be tied to the row that
        // caused it.
        std::vector<Mention> names;
        for (const SheetFile::Row& row : Sheet(sheet).rows)
            if (!row[Column()].text.empty()) names.push_back(row["#object"]);
        return names;
    }

    // Goes through all scripts of the level and picks rows by what their keyword brings. The
    // pointers lead into the sheets themselves, so they are good only as long as those stay
    // loaded.
    std::vector<const SheetFile::Row*> RowsThatBring(Brings whom) const {
        std::vector<const SheetFile::Row*> rows;
        for (const SheetFile* script : ScriptsOf(game, level))
            for (const SheetFile::Row& row : script->rows)
                if (RowKind::Of(KeywordOf(row)).brings == whom) rows.push_back(&row);
        return rows;
    }

    // All three are borrowed. A venue is built inside the callback that inspects the scene and
    // must not be kept beyond it. The braces in `EachVenue` fill the fields in this order.
    Inspection& game;
    const SheetFile::Row& level;
    const Scene& scene;
};

// A scene without walkways or targets is only a stage for cutscenes. The mistakes of the files themselves are told by
// the rules about files.
template <void (*CHECK)(const Venue&)>
void EachVenue(Inspection& game) {
    // Turns a check of one venue into a rule for the whole game: for each level it opens the main
    // scene, completes it with the layout and hands it to `CHECK`.
    for (const SheetFile::Row& level : game.levels.rows) {
        const auto inspect = [&](const Scene& scene) {
            // The layout is copied under the first root, so there has to be one; `front()` on an
            // empty list would be undefined.
            if (scene.Roots().empty()) return;
            // This comes before any search, so that walkways, targets and queues which only the
            // layout brings are found as well. A level without a layout is checked with its bare
            // scene.
            if (const auto layout = LayoutOf(level)) layout->Root()->Copy(scene.Roots().front());
            if (AllIn<NodeGraph>(scene).empty() && AllIn<PathTarget>(scene).empty()) return;
            // Gathered after the layout is in, so that its queues lose their loops too. The
            // cutting comes before the check because several checks follow queues through
            // `QueueContainsTarget`.
            const auto queues = AllIn<QueueTarget>(scene);
            game.Collect([&] { std::ranges::for_each(queues, [](QueueTarget* place) { place->CutLoops(); }); });
            game.Collect([&] { CHECK({game, level, scene}); });
        };
        // A level that names no scene, or one that does not exist, is passed over here.
        const std::string name = MainSceneOf(game, level);
        if (!name.empty() && Scenes::Exists(name)) ComplaintsOf([&] { Scenes::Inspect(name, inspect); });
    }
}

// Joins everything to the one graph first, then asks for each target whether every node has a way
// to it. With no graph or several there is no single net to test, so the check ends at once.
void EverythingCanBeReached(const Venue& venue) {
    const auto graphs = venue.All<NodeGraph>();
    if (graphs.size() != 1)
        return venue.game.Report({"NodeGraph", SceneFile(venue.scene.name)}, "people walk on one NodeGraph; keep one");
    NodeGraph& graph = *graphs.front();
    // Slots join by their own method first. The loop after it joins only targets that still have
    // no node, so a node named by hand is kept.
    for (OrderTargetSlot* slot : venue.All<OrderTargetSlot>()) slot->JoinWalkways();
    for (PathTarget* target : venue.All<PathTarget>())
        if (!target->node) target->node = graph.Join(*target->object, target->spot);

    // Taken after all the joins, so that nodes which joining puts below the graph are tested too.
    const auto nodes = graph.object->FindAllBelow<Node>();
    for (const PathTarget* target : venue.All<PathTarget>()) {
        // A node of another graph is as useless as none, since this graph's guides are asked about
        // it next. The loop goes on, because such a mistake concerns this target alone.
        if (!target->node || target->node->Graph() != &graph) {
            venue.Report(*target, "is not on the NodeGraph; lay walkways, or name one of its nodes");
            continue;
        }
        // The guides to a target hold the nodes from which it can be reached, so a node that is
        // not among them is cut off from it.
        const auto& guides = graph.Guides(*target->node);
        const auto lost = std::ranges::find_if(nodes, [&](const Node* node) { return !guides.contains(node); });
        if (lost == nodes.end()) continue;
        // Ends the whole check, unlike the case above: one gap in the walkways can cut off many
        // targets, and the first pair of target and node already shows where to look.
        return venue.Report(*target, "cannot be reached from ", (*lost)->object->name,
                            "; join the walkways, or space hand-placed nodes unevenly");
    }
}

// Collects the heads from which queues are led, then demands that each queue place hangs behind
// one of them.
void QueuesHaveRoots(const Venue& venue) {
    std::vector<const QueueTarget*> heads;
    for (const OrderTarget* place : venue.All<OrderTarget>())
        if (place->queueDestination) heads.push_back(place);
    // Slots bring heads of their own besides the places with a "queueDestination". Entries in
    // these lists may be null, which is why `leadsHere` tests `head` first.
    for (const OrderTargetSlot* slot : venue.All<OrderTargetSlot>())
        std::ranges::copy(slot->queueTargets, std::back_inserter(heads));

    for (const QueueTarget* place : venue.All<QueueTarget>()) {
        const auto leadsHere = [&](const QueueTarget* head) { return head && head->QueueContainsTarget(place); };
        // A place for guests that has no queue targets is not part of a line, so it needs no head.
        const bool standsAlone = place->object->Get<OrderTarget>() && place->queueTargets.empty();
        if (!standsAlone && std::ranges::none_of(heads, leadsHere))
            venue.Report(*place, "is in a queue that never moves up; lead to it from a \"queueDestination\"");
    }
}

bool IsOpen(const Venue& venue, const OrderTarget& place) {
    const SheetFile::Row* const row = venue.Sheet("OrderTargets").Find("#object", place.object->name);
    const std::string cell = row ? (*row)[venue.Column()].text : "x";
    return !cell.empty() && cell != "L";
}

// Asks two things for a group of `size`: that some open place can take it, and that the spots
// where it may wait on the way have room for its followers.
void NeedRoomFor(const Venue& venue, const Mention& row, int size) {
    std::vector<const OrderTarget*> fitting;
    for (const OrderTarget* place : venue.All<OrderTarget>())
        if (place->Capacity() >= size && IsOpen(venue, *place)) fitting.push_back(place);
    // A variant switch puts out places from its templates, which are not in this list, so a scene
    // with one is given the benefit of the doubt.
    if (fitting.empty() && venue.All<OrderTargetVariantSwitch>().empty())
        venue.game.Report(row, "no place of this level takes a group of ", size, "; open one, or send fewer");

    for (const CustomerTarget* place : venue.All<CustomerTarget>()) {
        // The guest in front stands on the target itself and the others on its follower targets: a
        // group of 3 needs 2 of them, since 2 + 1 >= 3. Places for guests are left out, because
        // their capacity was compared above.
        if (place->object->Get<OrderTarget>() || std::ssize(place->GetFollowerTargets()) + 1 >= size) continue;
        const auto* waiting = dynamic_cast<const QueueTarget*>(place);
        const auto leadsHere = [&](const OrderTarget* head) { return head->QueueContainsTarget(waiting); };
        // A spot outside any queue can be used by any group, so it must always have room. A queue
        // spot matters only if it leads to a place that fits the group. Testing `waiting` first
        // also keeps a null pointer out of `leadsHere`.
        if (!waiting || std::ranges::any_of(fitting, leadsHere))
            venue.Report(*place, "has no room for a group of ", size, "; give it a FollowerTarget for each follower");
    }
}

void GroupsHavePlaces(const Venue& venue) {
    for (const SheetFile::Row* row : venue.RowsThatBring(Brings::Guests)) {
        const auto isSomebody = [](const Mention& word) { return !word.text.starts_with('#'); };
        // Words that begin with '#' are not people. Three words of which one begins with '#' make
        // a group of 2; single guests need no further check.
        const int size = static_cast<int>(std::ranges::count_if(row->Words("#actor"), isSomebody));
        if (size > 1) NeedRoomFor(venue, row->place, size);
    }
}

// Called once for each boat, while `boats` is the number of all boats in the scene, since they
// share the harbour.
void NeedHarbour(const Venue& venue, const OrderTargetBoat& boat, size_t boats) {
    const auto parkings = venue.All<OrderTargetParking>();
    // Only the first parking counts. Two boats with a single slot are reported, and so is a scene
    // without any parking.
    if (parkings.empty() || parkings.front()->orderTargetSlots.size() < boats)
        venue.Report(boat, "may never come back; give the scene an OrderTargetParking with a slot for each boat");
    // Both tags are needed, each on an active object somewhere below the roots; an inactive one
    // does not count.
    for (const std::string_view tag : {"DistantBoatLauncher", "DistantBoatCatcher"}) {
        const auto hasIt = [&](Object* root) {
            return root->FindFirst(Reach::ActiveOnly, [&](Object& object) { return object.tag == tag; });
        };
        if (std::ranges::none_of(venue.scene.Roots(), hasIt))
            venue.Report(boat, "has no way across the background; tag an object ", Quoted(tag));
    }
}

// The cashier takes a tap on a guest who wants to pay to mean the till, which bills only those in its lines.
void BillsCanBePaid(const Venue& venue) {
    // Only the first till is looked at. If there is none, or its object is no `OrderTarget`,
    // `head` stays null and the loop below reports nothing.
    const auto tills = venue.All<CheckoutRegister>();
    const OrderTarget* const head = tills.empty() ? nullptr : tills.front()->object->Get<OrderTarget>();
    for (const OrderTarget* place : venue.All<OrderTarget>()) {
        const auto* const service = place->object->Get<ServicePoint>();
        // Leaves over the places where guests pay on the spot, which have a service point and do
        // not stand in the till's lines. These are the ones where a tap could go to the wrong
        // operative.
        if (!head || !service || place->paymentType != PaymentType::Here || head->QueueContainsTarget(place)) continue;
        // Either cause is enough: the bill comes by itself, or the place shares its operative with
        // the till.
        if (service->autoBill || service->operativeRole == tills.front()->operativeRole)
            venue.Report(*place,
                         "is never paid at; turn \"autoBill\" off, and give it another operative than the till's");
    }
}

void PlacesAreComplete(const Venue& venue) {
    // A place without any chairs is accepted. As soon as it has one, their number must equal its
    // capacity, neither more nor less.
    for (const OrderTargetOccupiable* place : venue.All<OrderTargetOccupiable>())
        if (!place->chairs.empty() && std::ssize(place->chairs) != place->Capacity())
            venue.Report(*place, "takes ", place->Capacity(), " guests; give it as many chairs");
    for (const OrderTargetChangingRoom* room : venue.All<OrderTargetChangingRoom>())
        if (!room->insideTarget) venue.Report(*room, "cannot be entered; set its \"insideTarget\"");
    for (const OrderTarget* place : venue.All<OrderTarget>())
        if (place->cleanable && !place->object->Get<ServicePoint>())
            venue.Report(*place, "would stay dirty; give it a ServicePoint");
    // Keys and templates belong together one to one, so the lists must be of equal length, and
    // without slots there is nowhere to put the places.
    for (const OrderTargetVariantSwitch* rack : venue.All<OrderTargetVariantSwitch>())
        if (rack->keys.size() != rack->orderTargetTemplates.size() || rack->orderTargetSlots.empty())
            venue.Report(*rack, "cannot put its places out; give it slots, and a template for each key");
    const auto boats = venue.All<OrderTargetBoat>();
    for (const OrderTargetBoat* boat : boats) NeedHarbour(venue, *boat, boats.size());
}

// Finds everything the stations can produce, directly or over several steps, by applying the
// recipes until nothing new turns up. Makers and cookers go into one list, because the output of
// one may be the input of another.
std::set<const Item*> WhatCanBeMade(const Venue& venue) {
    std::vector<Recipe> recipes;
    for (const ItemMaker* maker : venue.All<ItemMaker>())
        std::ranges::copy(maker->recipes, std::back_inserter(recipes));
    for (const ItemCooker* cooker : venue.All<ItemCooker>())
        std::ranges::copy(cooker->cookerRecipes, std::back_inserter(recipes));

    std::set<const Item*> made{nullptr};  // the input of a recipe that needs nothing
    // `known` holds the count before the last round, and the loop ends when a round adds nothing.
    // With the recipes dough to bread and nothing to dough, in this order, round one adds dough,
    // round two bread, round three nothing. Recipes that run in a circle end as well, since the
    // set only grows.
    for (size_t known = 0; std::exchange(known, made.size()) < made.size();)
        for (const Recipe& recipe : recipes)
            if (made.contains(recipe.input)) made.insert(recipe.output);
    return made;
}

void OrdersCanBeMade(const Venue& venue) {
    // A cooked item is taken out through an `ItemMaker` on the item's own object, so an output
    // without one is a dead end, as is a recipe without output.
    for (const ItemCooker* cooker : venue.All<ItemCooker>())
        for (const CookerRecipe& recipe : cooker->cookerRecipes)
            if (!recipe.output || !recipe.output->object->Get<ItemMaker>())
                venue.Report(*cooker, "cooks what nobody can take out; give each of its outputs an ItemMaker");

    const auto made = WhatCanBeMade(venue);
    for (const Mention& name : venue.Listed("Orders")) {
        // A name that matches no item is skipped here, since `ColumnsNameWhatExists` reports it.
        const Item* const item = venue.Named<Item>(name.text);
        // Services and minigames are ordered too but come from no recipe. The set compares objects
        // and not names, so a recipe has to point at the very item found here.
        if (item && item->type != ItemType::Service && item->type != ItemType::Minigame && !made.contains(item))
            venue.game.Report(name, "nothing in ", venue.scene.name, " makes ", Quoted(name.text),
                              "; give a station a recipe whose input can be had");
    }
}

void LaunchedGamesHaveTheirTimes(const Venue& venue) {
    const SheetFile& values = venue.game.MainSheet(&MainConfig::masterValuesWorksheet);
    for (const MinigameLauncher* launcher : venue.All<MinigameLauncher>()) {
        const std::string& ofLevel = launcher->minigameOfLevel;
        // A name given for the level goes before the launcher's own game. If neither leads to a
        // game, there is nothing to look up.
        const Minigame* const started = ofLevel.empty() ? launcher->minigame.Get() : venue.Named<Minigame>(ofLevel);
        if (!started || launcher->minigameType == RewardMinigameType::storyBasedMinigame) continue;
        // Each value is kept per type of game: a value "pace" for a type "Sorting" would be looked
        // up as "pace@Sorting".
        for (const std::string& name : SplitWords(MinigameLauncher::MASTER_VALUES))
            if (const std::string id = Concat(name, '@', started->Type().name); !values.Find("#id", id))
                venue.Report(*launcher, "starts a game that lacks ", Quoted(id),
                             "; add it to the MasterValues worksheet");
    }
}

// `T` decides what counts as a match: an object with the right name but without a `T` is still
// reported. Empty names are let through.
template <class T>
void NeedListed(const Venue& venue, const std::vector<Mention>& names, std::string_view noun) {
    for (const Mention& name : names)
        if (!name.text.empty() && !venue.Named<T>(name.text))
            venue.game.Report(name, "there is no ", noun, ' ', Quoted(name.text), " in ", venue.scene.name,
                              " or the layout of ", venue.level["#level"].text, "; name one of their objects");
}

void ColumnsNameWhatExists(const Venue& venue) {
    NeedListed<Item>(venue, venue.Listed("Orders"), "item");
    // Takes the whole "#object" column, not just the rows filled in for this level, so places
    // closed here must exist too.
    NeedListed<OrderTarget>(venue, venue.Sheet("OrderTargets").Words("#object"), "place for guests");
    NeedListed<Critter>(venue, venue.Listed("Critter"), "critter");
    for (const Mention& guest : venue.Listed("Customers"))
        venue.game.Need(Named::Actor, guest.Saying(C::GetActorTemplateName(guest.text)));
    for (const SheetFile::Row& row : venue.Sheet("LevelModifiers").rows) {
        // What follows the last '@' is the object, so "faster@Oven" needs an object Oven. A
        // modifier without '@' names none and is passed over.
        const auto parts = Split(row["#modifier"].text, '@');
        if (parts.size() > 1 && !row[venue.Column()].text.empty())
            NeedListed<Component>(venue, {row["#modifier"].Saying(parts.back())}, "object");
    }
}

// The place passes over the others without a word.
void UpgradesReachTheirObjects(const Venue& venue) {
    const auto places = venue.All<Root::Root>();
    if (places.empty()) return;
    const auto isListed = [&](const Mention& name) {
        // The list may have empty entries, so `object` is tested before its name is read.
        return std::ranges::any_of(places.front()->objectsWithUpgrades,
                                   [&](const Object* object) { return object && object->name == name.text; });
    };
    for (const SheetFile::Row& upgrade : venue.game.MainSheet(&MainConfig::upgradesWorksheet).rows) {
        // The underscore is part of the comparison so that location 1 takes level "1_4" but not
        // "12_4".
        if (!venue.level["#level"].text.starts_with(upgrade["#locationNumber"].text + '_')) continue;
        for (const int number : {1, 2, 3})
            for (const Mention& name : upgrade.Words(Concat("#affectedObjectsLevel", number)))
                if (!isListed(name))
                    venue.game.Report(name, "the upgrade does not reach ", Quoted(name.text),
                                      "; list it under \"objectsWithUpgrades\" in ", SceneFile(venue.scene.name));
    }
}

// What the rules will ask somebody to play, and on which skeleton.
using Repertoire = std::set<std::pair<SkeletonType, std::string>>;

// Brings animation texts into the form in which rigs are asked for them. Empty names are dropped,
// so callers can pass optional fields as they are.
void Learn(Repertoire& repertoire, SkeletonType type, std::initializer_list<std::string_view> animations) {
    for (const std::string_view animation : animations) {
        const auto asked = AnimationString::Parse(animation);
        if (!asked.name.empty())
            repertoire.emplace(asked.facing ? asked.facing->type : type, Split(asked.name, '_')[0]);
    }
}

Repertoire WalkersRepertoire() {
    Repertoire repertoire{{SkeletonType::Default, Actor::REST_ANIMATION}};
    // Directions may share a skeleton type; the set keeps each pair once.
    for (const Dir dir : DIRS) Learn(repertoire, Actor::DirectionToSkeletonType(dir).type, {"walk"});
    return repertoire;
}

// The order of the cases matters: a place with chairs in its type but none set falls back to the
// default skeleton before the boat is considered. Only the first chair decides for the whole
// place.
SkeletonType SkeletonAt(const OrderTarget& place) {
    const auto* seated = dynamic_cast<const OrderTargetOccupiable*>(&place);
    if (!seated) return place.seat ? SkeletonType::Sit : Actor::DirectionToSkeletonType(place.workDirection).type;
    if (seated->chairs.empty() || !seated->chairs[0]) return SkeletonType::Default;
    if (place.object->Get<OrderTargetBoat>()) return SkeletonType::Boat;
    return seated->useSitSkeleton ? SkeletonType::Sit
                                  : Actor::DirectionToSkeletonType(seated->chairs[0]->direction).type;
}

Repertoire GuestsRepertoire(const Venue& venue) {
    Repertoire repertoire = WalkersRepertoire();
    for (const OrderTarget* place : venue.All<OrderTarget>()) {
        const SkeletonType type = SkeletonAt(*place);
        Learn(repertoire, type, {place->thinkAnimation, place->orderAnimation, place->afterConsumeAnimation});
        // In a boat guests row instead of playing the place's own consume animation.
        Learn(repertoire, type, {place->object->Get<OrderTargetBoat>() ? "row" : place->consumeAnimation});
        if (place->consumeAnimation.empty() && type != SkeletonType::Boat)
            Learn(repertoire, type, {C::ANIMATION_EAT, C::ANIMATION_DRINK});
        // Every item is combined with every place, whether or not it can be served there, so a rig
        // may be asked for more than one level shows.
        for (const Item* item : venue.All<Item>())
            Learn(repertoire, type, {item->consumeAnimation, item->type == ItemType::Text ? C::ANIMATION_READ : ""});
    }
    return repertoire;
}

Repertoire OperativesRepertoire(const Venue& venue) {
    Repertoire repertoire = WalkersRepertoire();
    Learn(repertoire, SkeletonType::Default, {"no", "idle"});
    for (const OperativeTarget* station : venue.All<OperativeTarget>()) {
        const SkeletonType type = Actor::DirectionToSkeletonType(station->workDirection).type;
        // The till's operative needs "cash" where the others need "work", each on the skeleton for
        // the direction the station is worked from.
        Learn(repertoire, type,
              {station->interactionAnimation, station->object->Get<CheckoutRegister>() ? "cash" : "work"});
        if (const auto* service = dynamic_cast<const ServicePoint*>(station))
            Learn(repertoire, type, {service->workAnimation, service->cleanAnimation});
    }
    return repertoire;
}

void NeedRepertoire(const Venue& venue, const Actor& actor, const Mention& at, const Repertoire& repertoire) {
    // A type for which the actor has no rig is passed over; only a rig that is there but lacks the
    // animation is reported.
    for (const auto& [type, animation] : repertoire)
        if (const auto rig = actor.GetSkeletonDataAsset(type); rig && !rig->FindAnimation(animation))
            venue.game.Report(at, actor.object->name, " has to play ", Quoted(animation), " in ", venue.scene.name,
                              "; add it to the rig of the skeleton ", EnumName(type));
}

void NeedWalker(const Venue& venue, const Mention& who, const Repertoire& repertoire) {
    // Cuts off anything from a bracket on, so "Bob(2)" becomes "Bob". Without a bracket `find`
    // gives `npos` and the whole text is kept.
    const std::string path = "Actors/" + C::GetActorTemplateName(who.text.substr(0, who.text.find('(')));
    const auto original = Resources::Load<Template>(path);
    const Actor* const actor = original ? original->Root()->Get<Actor>() : nullptr;
    // No template or no `Actor` in it means there is no rig to examine. For guests,
    // `ColumnsNameWhatExists` asks for the actor.
    if (!actor) return;
    const Mention file{"", TemplateFile(path)};
    NeedRepertoire(venue, *actor, file, repertoire);
    const Movement* const movement = original->Root()->Get<Movement>();
    // The ratio ties the walk animation to the distance covered, so it has to be above 0.
    if (!movement || movement->animationToMovementRatio <= 0)
        venue.game.Report(file, "the feet would slide; give it a Movement with an \"animationToMovementRatio\"");
}

void PeopleKnowTheirAnimations(const Venue& venue) {
    // Both sets depend on the scene alone, so they are built once and then held against each
    // person.
    const Repertoire ofGuests = GuestsRepertoire(venue), ofOperatives = OperativesRepertoire(venue);
    for (const Mention& guest : venue.Listed("Customers")) NeedWalker(venue, guest, ofGuests);
    for (const SheetFile::Row* row : venue.RowsThatBring(Brings::Operatives))
        for (const Mention& operative : row->Words("#actor")) NeedWalker(venue, operative, ofOperatives);

    for (const CheckoutRegister* till : venue.All<CheckoutRegister>()) {
        Repertoire ofClerk;
        Learn(ofClerk, SkeletonType::Default, {till->workAnimation, till->sleepAnimation, "idle"});
        // The clerk is an `Actor` on the till's own object and needs no walking. A till that does
        // not animate, or has no such actor, is skipped.
        if (const Actor* clerk = till->animate ? till->object->Get<Actor>() : nullptr)
            NeedRepertoire(venue, *clerk, {till->object->name, SceneFile(venue.scene.name)}, ofClerk);
    }
}

// Each entry makes its own pass over all levels. A new check takes a `Venue` and has to be wrapped
// in `EachVenue` to fit this table.
constexpr Rule<Inspection> PLACE_RULES[] = {
    {"walkways", EachVenue<EverythingCanBeReached>},
    {"queues", EachVenue<QueuesHaveRoots>},
    {"groups", EachVenue<GroupsHavePlaces>},
    {"places for guests", EachVenue<PlacesAreComplete>},
    {"bills", EachVenue<BillsCanBePaid>},
    {"recipes", EachVenue<OrdersCanBeMade>},
    {"launched games", EachVenue<LaunchedGamesHaveTheirTimes>},
    {"names in level columns", EachVenue<ColumnsNameWhatExists>},
    {"objects with upgrades", EachVenue<UpgradesReachTheirObjects>},
    {"animations of the rules", EachVenue<PeopleKnowTheirAnimations>},
};

}  // namespace

// The span points into a constant array that lives as long as the program, so callers may keep it.
std::span<const Rule<Inspection>> PlaceRules() { return PLACE_RULES; }
