/*
 * Raises events on the hub and checks the log record that each one leaves. The hub stands in a
 * scene of its own, without a started game, and must be initialised before its events are logged.
 * A listener joins type, message, names and values with bars into one text, which the first test
 * compares with written-out records. The second goes through the whole event table with empty
 * arguments and checks that names and values match in number.
 */
#include "core/EventManager.h"
#include "level/BonusType.h"
#include "support/GameTest.h"
#include "world/customers/Customer.h"
#include "world/items/Item.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/stations/ItemCooker.h"

namespace {

class EventLogTest : public GameTest {
protected:
    EventLogTest() {
        LoadScene(R"([{"name": "Hub", "EventManager": {}}])");
        M::EM()->Init();
        DebugManager::recordLogged.Subscribe(&_listener, [this](auto type, auto message, auto names, auto& values) {
            // Records are appended, so an event that logged twice would fail the comparison. One
            // without names ends in a bar, as in "Root|Application started|".
            records += Concat(EnumName(type), '|', message, '|', names);
            for (const std::string& value : values) records += '|' + value;
        });
    }

    template <class T>
    static T* Make(std::string name) {
        return Object::Create(std::move(name))->Add<T>();
    }

    std::string records;

private:
    // Declared after the text it writes to, so it is destroyed before it.
    Tracked _listener;
};

TEST_F(EventLogTest, WritesEachKindOfValueAndSurvivesWhatIsMissing) {
    EventManager& hub = *M::EM();
    auto* const mara = Make<Operative>("Mara");
    auto* const oven = Make<ItemCooker>("Oven");
    Item *tea = Make<Item>("Tea"), *bun = Make<Item>("Bun");
    Order order;
    order.customer = Make<Customer>("Fisher");
    order.itemsLeft = {tea, bun};
    const std::string id = C::GetID(*order.customer);
    CookerRecipe recipe;
    recipe.output = bun;

    // Pairs of a call and the full record expected from it, where an empty text means that nothing
    // is logged. Truth values are written True or False, lists have a space after each entry, and
    // a missing object becomes null. The currency event logs its last two arguments in reverse
    // order, so "Level", "1_2" is written as 1_2|Level. The enabled item's name stands in the
    // place of the names, with no values after it.
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[&] { hub.OnApplicationStarted(); }, "Root|Application started|"},
        {[&] { hub.OnCreditsStarted(true); }, "Root|Credits Started|"},
        {[&] {
             hub.OnLevelComplete("1_2", true, std::array{true, false, false, true, false});
         },
         "Root|Level complete.|Level name / First complete / Coins Array|1_2|True|True False False True False "},
        {[&] { hub.OnCutsceneWatched("1_2", TimelineType::Intro, 2, 7); },
         "Default|Scene watched|Level name / timeline type / state / last step|1_2|Intro|2|7"},
        {[&] { hub.OnVirtualCurrencyEarned(30, "Level", "1_2"); },
         "Gameplay|Virtual Currency Earned|Amount / Source / Source Type|30|1_2|Level"},
        {[&] { hub.OnBonusEarned(BonusType::InARow, 3, 15); },
         "Gameplay|Earned bonus.|Bonus type / Series Size / Score|InARow|3|15"},
        {[&] { hub.OnOrderService(mara, &order, order.itemsLeft); },
         "Gameplay|Order service.|Operative / Customer / Customer ID / Served items|Mara|Fisher|" + id + "|Tea Bun "},
        {[&] { hub.OnOrderShown(&order, nullptr); }, "Gameplay|Order shown.|Order|ORDER: Tea Bun"},
        {[&] { hub.OnCookerChangeState(oven, CookerState::Burned, &recipe); },
         "Gameplay|Cooker changed state.|Cooker / State / Input item / Output item|Oven|Burned|null|Bun"},
        {[&] { hub.OnItemWasted(tea); }, "Gameplay|Item wasted.|Item|Tea (Item)"},
        {[&] { hub.OnTogglableEnabled(oven->object); }, "Gameplay|Item enabled: |Oven"},
        {[&] { hub.OnOrderComplete(nullptr, false); },
         "Gameplay|Order complete.|Customer / Customer ID / Success?|null|null|False"},
        {[&] { hub.OnCustomerPaid(order.customer); }, ""},
        {[&] { hub.OnScoreAdded(5); }, ""},
    };
    for (const auto& [raise, record] : cases) {
        records.clear();
        raise();
        EXPECT_EQ(records, record);
    }
}

template <class... Args>
void RaiseEmpty(const Event<Args...>& event) {
    // Strips const and reference from the argument types and passes fresh values: null for
    // pointers, zero for numbers, an empty text for strings. The temporaries live until Raise
    // returns.
    event.Raise(std::remove_cvref_t<Args>()...);
}

// Being no template, this overload is preferred for events with a date. They are not raised, but
// the macro below still checks whether they have subscribers.
void RaiseEmpty(const Event<const DateTime&>&) {}

TEST_F(EventLogTest, EveryRecordHasAValueForEachNameEvenWhenAllObjectsAreMissing) {
    Tracked listener;
    DebugManager::recordLogged.Subscribe(&listener, [](auto, auto message, std::string_view names, auto& values) {
        // An event that puts an object's name in the place of the names gives "null" there when
        // the object is missing. That is no heading, so no values are expected for it.
        const bool hasNames = !names.empty() && names != "null";
        // Names are separated by slashes: "Level name / timeline type / state / last step" splits
        // into four and so calls for four values.
        EXPECT_EQ(values.size(), hasNames ? Split(names, '/').size() : 0) << message;
    });
    std::vector<std::string> unheard;
// The table is a list of EVENT entries, so including it with this definition raises each event in
// turn and notes the names of those without subscribers. New entries are covered without a change
// here.
#define EVENT(name, ...)       \
    RaiseEmpty(M::EM()->name); \
    if (!M::EM()->name.HasSubscribers()) unheard.push_back(#name);
#include "core/EventTable.h"
#undef EVENT
    // These are the events that nothing listens to after Init. One that gains or loses its logging
    // has to be taken off this list or added to it, in whatever order.
    EXPECT_THAT(unheard, testing::UnorderedElementsAreArray(SplitWords(R"(
        SummaryPopupClosed BriefingPopupOpen CrosspromotionClicked Checkout OrderCompleteOnLocation CustomerConsume
        CookerItemPicked AnimationMissing TimeUpdate MinigameFinished DailyRewardClaimed NewDay UIInitialized
        DailyTaskStarted DailyTaskInterrupted DailyTaskCompleted DailyTaskAwardClaimed InfiniteLivesClaimed
        UserOptToWatchAd UpgradeBought NavbarScoreAnimationEnd TimeRefreshed AllEventsFinished
        CustomerPaid ScoreAdded)")));
}

}  // namespace
