/*
 * Turns the game's events into records for the debug log. `Init` runs the groups of rows below,
 * and `Rows` subscribes a handler for each event. When an event fires, its handler makes a list of
 * texts from the arguments, through `Written` or the row's own function, and gives it to one of
 * three writers, which pass it to `DebugManager::SaveLogFile` under their own log type. The names
 * in a row, parted by slashes, and its values must agree in number and order; nothing here checks
 * that.
 */
#include "core/EventManager.h"

#include "core/C.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/DownloadManager.h"
#include "engine/base/Enum.h"
#include "engine/base/Strings.h"
#include "engine/scene/Object.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/widgets/controls/Slider.h"
#include "input/slots/SelectableMap.h"
#include "level/BonusType.h"
#include "level/Critter.h"
#include "level/Minigame.h"
#include "level/objectives/SideObjective.h"
#include "level/props/HiddenObject.h"
#include "level/props/Stageable.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/TimelineEvent.h"
#include "map/overview/LocationMarker.h"
#include "meta/achievements/Achievement.h"
#include "meta/collectibles/Collectible.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/Menu.h"
#include "ui/MenuBackground.h"
#include "ui/Popup.h"
#include "ui/widgets/Button.h"
#include "world/actors/Actor.h"
#include "world/actors/ClickableActor.h"
#include "world/customers/Customer.h"
#include "world/items/Item.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/OrderTargetSimple.h"
#include "world/places/OrderTargetVariantSwitch.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OrderTerminal.h"
#include "world/stations/ProgressPoint.h"
#include "world/stations/ServicePoint.h"
#include "world/stations/Stocker.h"

namespace {

using Values = std::vector<std::string>;

// Written in place of a value whose owner is missing, so that the values after it stay under their
// own names.
const std::string MISSING = "null";

// How each kind of value is written.
std::string Written(const std::string& text) { return text; }
// Pointers convert to bool, and that beats the conversion to std::string: a bare character pointer
// would land here and be written as "True". Pass text as std::string.
std::string Written(bool flag) { return flag ? "True" : "False"; }
std::string Written(int number) { return ToText(number); }
std::string Written(float number) { return ToText(number); }
std::string Written(const Object* object) { return object ? object->name : MISSING; }
// Takes a pointer to any class derived from Component, but only where that class is fully
// declared. For a class that is merely forward declared the compiler knows no base, and the
// pointer would quietly go to the bool overload. So keep the include of each class whose pointers
// are logged.
std::string Written(const Component* component) { return component ? component->object->name : MISSING; }

// A scoped enumeration does not convert to int, so without this template it would fit no overload.
template <class E>
requires std::is_enum_v<E> std::string Written(E value) { return std::string(EnumName(value)); }

// A blank follows the last element too: "cup" and "plate" give "cup plate ". An empty list gives
// an empty text, not `MISSING`.
std::string Each(const auto& list) {
    std::string text;
    for (const auto& element : list) text += Written(element) + ' ';
    return text;
}

// `C::GetID` takes a reference, so null has to be sorted out before the call.
std::string Id(const Component* component) { return component ? C::GetID(*component) : MISSING; }
std::string ClassName(const Component* component) { return component ? component->Type().name : MISSING; }

// Gives a single text such as "Cup (Item)", which fills one name of a row.
std::string NameAndClass(const Component* component) {
    return component ? Concat(Written(component), " (", ClassName(component), ')') : MISSING;
}

// A field or an answer of something that may be missing.
std::string Of(const auto* owner, auto member) { return owner ? Written(std::invoke(member, owner)) : MISSING; }

// The braces evaluate from left to right and keep the order of the arguments. The templates here
// look up `Written` where they are defined, so a new overload for a built-in or standard type must
// stand above them.
Values All(const auto&... values) { return {Written(values)...}; }

// The records that more than one event has, or that need more than a line.
Values SourceFirst(int amount, const std::string& type, const std::string& source) { return All(amount, source, type); }
// For rows with one name, where the class matters as well as the name.
Values Described(const Component* component) { return {NameAndClass(component)}; }
Values Guest(const Customer* guest) { return All(guest, Id(guest)); }
// A missing order and an order without a customer both give null, which `Written` and `Id` then
// turn into `MISSING`.
const Customer* GuestOf(const Order* order) { return order ? order->customer.Get() : nullptr; }

Values Animation(const Actor* actor, const SkeletonEntry* entry) {
    // A missing entry is turned into a null animation first, so that `Of` has just one case to
    // handle.
    return All(actor, Id(actor), Of(entry ? entry->animation : nullptr, &Rig::Animation::name));
}

Values Wishes(const Customer* guest) {
    // Gives three values in every case. A missing order writes `MISSING` for the items, while an
    // order with nothing left writes an empty text.
    return All(guest, Id(guest), guest && guest->order ? Each(guest->order->itemsLeft) : MISSING);
}

Values Cooking(const ItemCooker* cooker, CookerState state, const CookerRecipe* recipe) {
    // Two arguments of the event and two fields of its recipe make the four values. Without a
    // recipe both items are `MISSING`, and the state is still written.
    return All(cooker, state, Of(recipe, &CookerRecipe::input), Of(recipe, &CookerRecipe::output));
}

Values Progress(const ProgressPoint* point) {
    // The value is not part of the event; it is read from the bar when the event fires, and a
    // missing point or bar gives `MISSING`.
    return All(point, Of(point ? point->progressBar.Get() : nullptr, &Slider::GetValue));
}

// Subscribes one writer to events. A row is the event, its message, and the names of its values; those are all its
// arguments in order, unless a function follows that makes them. A row without names writes no values.
// No text is made while nobody listens to the records.
struct Rows {
    // The other two forms end in this one. `Args` comes from the event, so a function that cannot
    // take the event's arguments does not compile.
    template <class... Args, class Make>
    void operator()(Event<Args...>& event, const char* message, const char* names, Make make) const {
        // `write` is copied by name because plain `[=]` would capture `this`, and the `Rows` is
        // gone long before the events fire. The message and the names are kept as bare pointers,
        // so they must be string literals or live as long as the subscription.
        event.Subscribe(hub, [=, write = write](Args... arguments) {
            // Tested each time the event fires and not when subscribing, so a listener that joins
            // later gets the records from then on.
            if (DebugManager::recordLogged.HasSubscribers()) write(message, names, make(arguments...));
        });
    }

    // Each argument goes through `Written`, so an event with an argument that fits no overload
    // needs a function of its own.
    template <class... Args>
    void operator()(Event<Args...>& event, const char* message, const char* names) const {
        (*this)(event, message, names, [](Args... arguments) { return All(arguments...); });
    }

    // The arguments are dropped without a look at their types, so this form also suits events
    // whose arguments have no `Written`.
    template <class... Args>
    void operator()(Event<Args...>& event, const char* message) const {
        (*this)(event, message, "", [](Args...) { return Values(); });
    }

    EventManager* hub;
    // One of the static writers at the end of this file. It alone decides the log type of the
    // records.
    void (*write)(std::string_view message, std::string_view paramsNames, const Values& values);
};

// clang-format off
void LogRootEvents(EventManager& e) {
    // The writer chosen here holds for all rows of this function, so a row moved to
    // `LogDefaultEvents` changes its log type.
    const Rows row{&e, EventManager::LogRootEvent};
    row(e.ApplicationStarted, "Application started");
    row(e.ContentLoaded, "Content loaded.", "Content Type / Source Content Type / Level ID");
    row(e.PlayerProfileSelected, "Player profile selected", "Profile name");
    row(e.LanguageChanged, "Language changed", "Old / New");
    row(e.LanguageSpritesLoaded, "Language sprites loaded");
    row(e.ControlsUpdated, "Controls updated");
    row(e.DownloadPopupClosed, "Download popup closed", "Type / Package / Connection / Canceled");
    row(e.CreditsStarted, "Credits Started");
    row(e.CreditsFinished, "Credits Finished");
    row(e.MenuShown, "Menu shown.", "Menu / Content Type");
    row(e.MenuBackgroundShown, "Menu background shown.", "Background / Content Type / Source Content Type");
    row(e.SceneTransitionEnded, "Scene transition ended.");
    row(e.PopupShow, "Popup shown.", "Popup");
    row(e.PopupHide, "Popup hidden.", "Popup");
    row(e.ReturnToPopupView, "Returned to popup.", "Popup");
    row(e.ButtonClick, "Button clicked.", "Button");
    row(e.HowToPlayClicked, "How to play clicked");
    row(e.TimeManagementGameplayActivated, "Main gameplay activated.");
    // The timeline goes through `Id`, because `Written` would record the name of its object
    // instead.
    row(e.TimelineStarted, "Timeline started.", "Timeline type / TimelineID",
        [](auto type, auto timeline) { return All(type, Id(timeline)); });
    // Without an event `MISSING` is written twice, once for each of the two names.
    row(e.TimelineEventStarted, "Timeline event started.", "Timeline Event Type / Timeline Event ID",
        [](auto event) { return event ? All(event->row.ev, event->sourceRow) : All(MISSING, MISSING); });
    row(e.TimelineSkipped, "Timeline skipped.", "Timeline type/ TimelineID / Step Number / Level With Cutscenes",
        [](auto type, auto timeline, int step, bool cutscenes) { return All(type, Id(timeline), step, cutscenes); });
    row(e.TimelineFinished, "Timeline finished.", "Timeline type / TimelineID / Last Step Skipped",
        [](auto type, auto timeline, bool skipped) { return All(type, Id(timeline), skipped); });
    // The coins are a list, and `Each` makes one text of it to fit the third name.
    row(e.LevelComplete, "Level complete.", "Level name / First complete / Coins Array",
        [](auto level, bool first, auto earned) { return All(level, first, Each(earned)); });
}

void LogDefaultEvents(EventManager& e) {
    const Rows row{&e, EventManager::LogDefaultEvent};
    row(e.LevelStarted, "Level started", "Level Name");
    row(e.LevelRestarted, "Level restarted", "Level Name / Life lost?");
    row(e.LevelKeepPlayingAfterFail, "Level continued after fail", "Level Name");
    row(e.LevelFailed, "Level failed", "Level Name");
    row(e.LevelFinished, "Level finished", "Level Name");
    row(e.CutsceneWatched, "Scene watched", "Level name / timeline type / state / last step");
    row(e.ScenePlayedFromPreviewPopup, "Scene played from the gallery", "Level name / timeline type");
    // The event brings an actor and an entry, but the row has three names: `Animation` adds the
    // actor's id between them.
    row(e.AnimationStarted, "Actor started playing animation.", "Actor / Actor ID / Animation", Animation);
    row(e.AnimationEnded, "Actor ended playing animation.", "Actor / Actor ID / Animation", Animation);
    row(e.MLTransitionAnimationEnded, "Mystery location transition ended.");
    row(e.TutorialFinished, "Tutorial finished", "Skipped?");
    row(e.UITutorialSequenceFinished, "Interface tutorial finished", "Sequence ID");
    // The title is taken from the achievement, whereas the next event passes its argument straight
    // to `Written`.
    row(e.AchievementUnlocked, "Achievement unlocked", "Title",
        [](auto achievement) { return All(Of(achievement, &Achievement::title)); });
    row(e.StoryAchievementUnlocked, "Story achievement unlocked", "Title");
    row(e.SelectableMapEnabled, "Selectable map enabled.", "Map");
    row(e.SelectableMapDisabled, "Selectable map disabled.", "Map");
    row(e.SelectableMapActivated, "Selectable map activated.", "Map");
    row(e.SelectableMapDeactivated, "Selectable map deactivated.", "Map");
}

void LogWork(EventManager& e, const Rows& row) {
    row(e.OperativeTargetAdded, "Operative target added.", "Target / Operative");
    row(e.OperativeIdle, "Operative idle.", "Operative");
    row(e.PathWalkerReachedTarget, "Walker reached target.", "Walker / Target");
    row(e.ClickableActorReachedTarget, "Clickable actor reached target.", "Actor / Target");
    row(e.ItemPicked, "Operative picked item.", "Operative / item");
    row(e.ItemWasted, "Item wasted.", "Item", Described);
    row(e.InventoryFull, "Inventory Full");
    row(e.DeleteItemAttemptCallback, "Tried to delete an item.");
    row(e.CookerChangeState, "Cooker changed state.", "Cooker / State / Input item / Output item", Cooking);
    // `Described` takes a single argument, so this row needs its own function to keep the flag as
    // a second value.
    row(e.CompoundIgredientAdded, "Ingredient added.", "Compound / First?",
        [](auto compound, bool first) { return All(NameAndClass(compound), first); });
    // The count is asked of the stocker when the event fires, as the event itself carries only the
    // stocker.
    row(e.StockerRestocked, "Stocker restocked.", "Stocker / Count",
        [](auto stocker) { return All(stocker, Of(stocker, &Stocker::Count)); });
    row(e.StockerDecrement, "Stocker decremented.", "Stocker", Described);
    row(e.ProgressPointValueChange, "Progress point value change.", "Progress Point / Value", Progress);
    row(e.ProgressPointComplete, "Progress point complete.", "Progress Point");
    row(e.HiddenObjectFound, "Hidden object found.", "Object", Described);
    row(e.OrderTargetSpawned, "Order target spawned.", "Factory / Order Target");
    row(e.OrderTargetSetDirty, "Order target set dirty.", "Order Target / Dirty?");
    row(e.OrderTerminalCalled, "Order terminal called.", "Terminal", Described);
    row(e.CleanEvent, "Place needs cleaning.", "Speaker");
    row(e.ServicePointDespawned, "Service point despawned.", "Service Point");
}

void LogGuests(EventManager& e, const Rows& row) {
    row(e.CustomerOrder, "Customer ordered.", "Customer / Customer ID / Items", Wishes);
    // The event's second argument is left out of the record, but the function must still accept
    // it.
    row(e.OrderShown, "Order shown.", "Order", [](auto order, auto) { return All(Of(order, &Order::ToString)); });
    // The event knows the order and not the guest, so `GuestOf` supplies both the name and the id.
    // Three arguments thus fill four names. The items are taken by reference to spare a copy of
    // the list.
    row(e.OrderService, "Order service.", "Operative / Customer / Customer ID / Served items",
        [](auto by, auto order, auto& items) { return All(by, GuestOf(order), Id(GuestOf(order)), Each(items)); });
    // Without an order the name and the id are both `MISSING`, and the flag keeps its third place.
    row(e.OrderComplete, "Order complete.", "Customer / Customer ID / Success?",
        [](auto order, bool served) { return All(GuestOf(order), Id(GuestOf(order)), served); });
    row(e.SimpleServiceComplete, "Simple service complete.", "Customer / Order Target / Success?");
    row(e.CustomerCheckout, "Customer at checkout.", "Customer / Customer ID", Guest);
    row(e.CustomerTimeout, "Customer timed out.", "Order Target / Customer");
    row(e.CustomerHeartsChange, "Customer hearts changed.", "Customer / Hearts");
}

// Goes past `Rows` and its handler, so it has to test for listeners itself before any text is
// made.
void LogName(const char* message, const auto* thing) {
    if (DebugManager::recordLogged.HasSubscribers()) EventManager::LogGameplayEvent(message, Written(thing), {});
}

void LogLevel(EventManager& e, const Rows& row) {
    row(e.GameplayStarted, "Gameplay started.", "Level Name");
    row(e.MinigameStarted, "Minigame started.", "Minigame");
    row(e.BonusEarned, "Earned bonus.", "Bonus type / Series Size / Score");
    row(e.InteractionSeries, "Interaction series.", "Type / Count");
    row(e.StarReached, "Star reached.", "Stars");
    row(e.CritterShowed, "Critter showed.", "Critter");
    row(e.CritterFound, "Critter found.", "Level Name");
    row(e.ObjectiveOpened, "Objective opened.");
    row(e.SideObjectiveProgress, "Side objective progress.", "Objective / Progress / Target");
    row(e.SideObjectiveComplete, "Side objective complete.", "Objective / Success?");
    row(e.StageableChanged, "Stage changed.", "Prop / Stage");
    row(e.TutorialEventFinished, "Tutorial event finished.", "Tutorial ID");
    row(e.TutorialClickForced, "Tutorial forced a click.", "Target");
    row(e.AutoplayTargetFound, "Autoplay found a target.", "Target");

    // These two put a name where the names of the values go.
    e.TogglableEnabled.Subscribe(&e, [](Object* prop) { LogName("Item enabled: ", prop); });
    e.NewItemShown.Subscribe(&e, [](Item* item) { LogName("New Item shown", item); });
}

void LogMetaGame(EventManager& e, const Rows& row) {
    // These four events bring the type before the source, while the names have it last.
    // `SourceFirst` swaps the two: 50, "Level", "3_1" is written as 50, "3_1", "Level". Without it
    // the values would stand under each other's names.
    row(e.VirtualCurrencyEarned, "Virtual Currency Earned", "Amount / Source / Source Type", SourceFirst);
    row(e.VirtualCurrencySpent, "Virtual Currency Spent", "Amount / Target / Target Type", SourceFirst);
    row(e.PremiumCurrencyEarned, "Premium Currency Earned", "Amount / Source / Source Type", SourceFirst);
    row(e.PremiumCurrencySpent, "Premium Currency Spent", "Amount / Target / Target Type", SourceFirst);
    row(e.BoosterActivated, "Booster activated", "Booster");
    row(e.BoosterClaimed, "Booster claimed", "Booster / Source");
    row(e.CollectibleUnlocked, "Collectible unlocked", "Collectible");
    // `Of` takes the collectible's name and copes with null, and the flag follows as the second
    // value.
    row(e.CollectiblePurchased, "Collectible purchased", "Collectible / All purchased?",
        [](auto bought, bool all) { return All(Of(bought, &Collectible::CollectibleName), all); });
    row(e.CutsceneWatchedFirstTime, "Scene watched for the first time", "Level name / timeline type / level type");
    // The state is read from the marker when the event fires, so the record has it as it is at
    // that moment.
    row(e.LocationMarkerStateShown, "Location marker shown", "Marker / State",
        [](auto marker) { return All(marker, Of(marker, &LocationMarker::state)); });
}
// clang-format on

}  // namespace

// Each call subscribes the whole set anew, with no test for an earlier call, so it belongs once in
// the life of a manager.
void EventManager::Init() {
    LogRootEvents(*this);
    LogDefaultEvents(*this);
    // The four functions share one signature, which lets a single loop run them; a new group joins
    // by being added to this list. The braces make a `Rows` that lives only for the call, which is
    // why its handlers keep copies. The two calls above make their own, with other writers.
    for (const auto part : {LogWork, LogGuests, LogLevel, LogMetaGame}) part(*this, {this, LogGameplayEvent});
}

// The three writers differ only in the log type. Their parameters must stay as `Rows::write` has
// them, since they are passed as plain function pointers.
void EventManager::LogRootEvent(std::string_view message, std::string_view paramsNames, const Values& values) {
    DebugManager::SaveLogFile(DebugManager::LogType::Root, message, paramsNames, values);
}

void EventManager::LogDefaultEvent(std::string_view message, std::string_view paramsNames, const Values& values) {
    DebugManager::SaveLogFile(DebugManager::LogType::Default, message, paramsNames, values);
}

void EventManager::LogGameplayEvent(std::string_view message, std::string_view paramsNames, const Values& values) {
    DebugManager::SaveLogFile(DebugManager::LogType::Gameplay, message, paramsNames, values);
}
