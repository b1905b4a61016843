/*
 * Checks how side objectives are won, lost, paid and recorded. A large table covers the kinds one
 * by one: each objective is loaded in a small scene of its own and fed events through the event
 * manager, mostly without anything being played. The tests after it run whole levels with an
 * objective in the layout and look at the score, the result, the countdowns and the popups. Both
 * ways rely on the objective hearing the same events, so the helpers only build the few objects
 * that an event has to carry.
 */
#include "level/objectives/SideObjective.h"

#include "data/profile/LevelData.h"
#include "level/props/HiddenObject.h"
#include "level/props/Stageable.h"
#include "level/timeline/Timeline.h"
#include "meta/economy/PaymentPopup.h"
#include "minigames/MinigameManager.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"
#include "world/actors/ClickableActor.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/OrderTargetSimple.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/ProgressPoint.h"
#include "world/stations/Stocker.h"

namespace {

// The helpers raise events directly, so the order, the recipe and most of the guests in them exist
// only to be looked at by the handlers. Fields that a helper leaves alone keep their defaults.
class SideObjectiveTest : public PlaceTest {
protected:
    static EventManager& Hub() { return *M::EM(); }
    static SideObjective& Objective() { return *Gameplay().currentSideObjective; }

    // Something for an event to be about, which takes no part in the level.
    template <class T>
    static T* Extra(std::string name) {
        Object* const object = Object::Create(std::move(name));
        object->SetActive(false);
        return object->Add<T>();
    }

    // The value is the raw satisfaction and may be a fraction. At the checkout 2.5 still meets a
    // minimum of 3 hearts and 1.9 does not, while the kind with a target of 3.5 compares exactly
    // and loses at 3.4.
    static Customer* Guest(std::string name, float hearts = 4) {
        Customer* const guest = Extra<Customer>(std::move(name));
        guest->satisfaction = hearts;
        return guest;
    }

    // The event carries only the stocker, so the count has to be set before it is raised. With a
    // minimum of 2 for Shelf, a count of 2 passes and 1 fails, and an empty Jar does not matter
    // because it is not listed.
    static Stocker* Stock(std::string name, int count) {
        Stocker* const stocker = Extra<Stocker>(std::move(name));
        stocker->SetCounter(count);
        return stocker;
    }

    // The items left over decide the serving kind with serveCheck: an order that ends with Tea
    // missing loses it even if two teas are served afterwards, while a missing Bun does no harm.
    // The order lives on the stack, so it is valid only during the call.
    static void EndOrder(std::string guest, bool served, Items left = {}) {
        Order order;
        order.customer = Guest(std::move(guest));
        order.itemsLeft = std::move(left);
        Hub().OnOrderComplete(&order, served);
    }

    // Completion and success are set together, and inOneGo tells whether the whole order came at
    // once. For the kind that wants full orders, a delivery of Tea that leaves the order open
    // breaks the rule, but an empty delivery does not.
    static void Bring(Items items, bool completes, bool inOneGo) {
        Order order;
        order.complete = order.success = completes;
        order.isFullOrder = inOneGo;
        Hub().OnOrderService(&Mara(), &order, items);
    }

    // Names both the cooker and the dish because the burning rule needs both to match. A burned
    // Bun from Oven loses, while a burned Bun from Pan or a burned Tea from Oven changes nothing.
    static void Cook(std::string cooker, Item* dish, CookerState state) {
        CookerRecipe recipe;
        recipe.output = dish;
        Hub().OnCookerChangeState(Extra<ItemCooker>(std::move(cooker)), state, &recipe);
    }

    // Cleaning is a call with false. Two of them in a row on Table1 meet a goal of two, so the
    // table need not be dirtied in between.
    static void SetDirty(std::string_view table, bool dirty) { Part<OrderTarget>(table).SetDirty(dirty); }
    // Only announces the new target. Mara does not walk, so a countdown stops at this moment and
    // not on her arrival.
    static void SendMaraTo(OperativeTarget* station) { Hub().OnOperativeTargetAdded(station, &Mara()); }
};

TEST_F(SideObjectiveTest, EveryKindIsWonAndLost) {
    // Pot has three stages, numbered from 0, so the trigger stage 2 used further down is its last.
    things = R"({"name": "Pot", "Stageable": {"stages": [{}, {}, {}]}}, {"name": "Shell", "HiddenObject": {}},
                {"name": "Net", "ProgressPoint": {}}, {"name": "Sail", "ProgressPoint": {}})";
    Open();
    // An itemName need not be the name of one dish: "food" counts Bun and not Tea.
    Item *const tea = &Part<Item>("Tea"), *const bun = &Part<Item>("Bun");
    auto* const kettle = &Part<OperativeTarget>("Tea");
    auto& pot = At<Stageable>("Pot");
    EventManager& hub = Hub();

    // What loses a counting kind is all that looks like a step and is none.
    const struct {
        // The kind is the component's name as written in the scene, and the fields are put between
        // its braces as they are. An empty string leaves the component at its defaults.
        const char *kind, *fields;
        // Both run against the same objective, win first. For names, "Baker" also matches
        // "Baker-17" but not "Bakers", while the kinds that take a list of customers match
        // "Baker-3" from just "Bak".
        std::function<void()> win, lose;
    } CASES[] = {
        // clang-format off
        {"SideObjectiveMinimumStockerValue", R"("minimumValue": 2, "stockerNames": ["Shelf"])",
         [&] { hub.OnStockerDecrement(Stock("Shelf", 2)); hub.OnStockerDecrement(Stock("Jar", 0)); },
         [&] { hub.OnStockerDecrement(Stock("Shelf", 1)); }},
        {"SideObjectiveMaximumStockerValue", R"("maximumValue": 2)",
         [&] { hub.OnStockerRestocked(Stock("Bucket", 2)); },
         [&] { hub.OnStockerRestocked(Stock("Bucket", 3)); }},
        {"SideObjectiveRestockNStockers", R"("stockerName": "Shelf")",
         [&] { hub.OnStockerRestocked(Stock("Shelf", 1)); },
         [&] { hub.OnStockerRestocked(Stock("Jar", 1)); }},
        {"SideObjectivePickUpNItems", R"("itemName": "food", "goal": 2)",
         [&] { hub.OnItemPicked(&Mara(), bun); hub.OnItemPicked(&Mara(), bun); },
         [&] { hub.OnItemPicked(&Mara(), bun); hub.OnItemPicked(&Mara(), tea); }},
        {"SideObjectiveDontWasteItems", "",
         [&] { hub.OnItemPicked(&Mara(), bun); },
         [&] { hub.OnItemWasted(bun); }},
        {"SideObjectiveDontBurnItems", R"("cookerNames": ["Oven"], "itemNames": ["Bun"])",
         [&] { Cook("Oven", bun, CookerState::Done); Cook("Pan", bun, CookerState::Burned); Cook("Oven", tea, CookerState::Burned); },
         [&] { Cook("Oven", bun, CookerState::Burned); }},
        {"SideObjectiveDontGetLessThanNHearts", R"("minimumHearts": 3)",
         [&] { hub.OnCustomerHeartsChange(Guest("Baker"), 3); },
         [&] { hub.OnCustomerHeartsChange(Guest("Baker"), 2); }},
        {"SideObjectiveDontCheckoutWithLessThanNHearts", R"("minimumHearts": 3)",
         [&] { hub.OnCustomerPaid(Guest("Baker", 2.5f)); },
         [&] { hub.OnCustomerPaid(Guest("Baker", 1.9f)); }},
        {"SideObjectiveServeWithSatisfaction", R"("targetSatisfaction": 3.5)",
         [&] { hub.OnCustomerPaid(Guest("Baker", 3.5f)); },
         [&] { hub.OnCustomerPaid(Guest("Baker", 3.4f)); }},
        {"SideObjectiveServeCharacterNTimes", R"("customerName": "Baker", "goal": 2)",
         [&] { EndOrder("Baker-17", true); EndOrder("Baker", true); },
         [&] { EndOrder("Baker", true); EndOrder("Baker", false); EndOrder("Bakers", true); }},
        {"SideObjectiveServeNItems", R"("itemNames": ["Tea"], "goal": 2, "serveCheck": true)",
         [&] { EndOrder("Baker", false, {bun}); Bring({tea, bun, tea}, true, true); },
         [&] { EndOrder("Baker", false, {tea}); Bring({tea, tea}, true, true); }},
        {"SideObjectiveServeNSimpleServices", R"("places": ["Stall"])",
         [&] { hub.OnSimpleServiceComplete(Guest("Baker"), Extra<OrderTargetSimple>("Stall"), true); },
         [&] { hub.OnSimpleServiceComplete(Guest("Baker"), Extra<OrderTargetSimple>("Stall"), false);
               // Neither event counts: the first service at the listed Stall failed, and this one
               // succeeded at a place that is not listed.
               hub.OnSimpleServiceComplete(Guest("Baker"), Extra<OrderTargetSimple>("Booth"), true); }},
        {"SideObjectiveFullOrdersOnly", "",
         [&] { Bring({tea, bun}, true, true); Bring({}, false, false); },
         [&] { Bring({tea}, false, false); }},
        {"SideObjectiveServeOrderBeforeTimeout", R"("targetCustomerName": "Baker")",
         [&] { EndOrder("Baker-3", true); EndOrder("Painter-4", false); },
         [&] { EndOrder("Baker-3", false); }},
        {"DontFailOrderSideObjective", R"("customerNames": ["Bak"])",
         [&] { EndOrder("Baker-3", true); EndOrder("Painter-4", false); },
         [&] { EndOrder("Baker-3", false); }},
        {"DontServeCustomersSideObjective", R"("customerNames": ["Bak"])",
         [&] { EndOrder("Baker-3", false); EndOrder("Painter-4", true); },
         [&] { EndOrder("Baker-3", true); }},
        {"SideObjectivesEarnNBonusesOfType", R"("bonusType": "Combo", "goal": 2)",
         [&] { hub.OnBonusEarned(BonusType::Combo, 1, 10); hub.OnBonusEarned(BonusType::Combo, 1, 10); },
         [&] { hub.OnBonusEarned(BonusType::Combo, 1, 10); hub.OnBonusEarned(BonusType::Combo, 2, 20);
               // Three events stay short of the goal of 2. The second combo carries a 2 where the
               // winning ones carry a 1, so it does not count as another bonus, and this last
               // event is of a different type.
               hub.OnBonusEarned(BonusType::FullOrder, 1, 10); }},
        {"SideObjectiveDoNInteractionsInARow", R"("interactionType": "Cleaning", "minimumSeriesLength": 3)",
         [&] { hub.OnInteractionSeries(InteractionType::Cleaning, 3); },
         [&] { hub.OnInteractionSeries(InteractionType::Cleaning, 2); hub.OnInteractionSeries(InteractionType::Service, 3); }},
        {"SideObjectiveCleanNOrderTargets", R"("objectsToClean": [{"orderTargetName": "Table1", "specificGoal": 2}])",
         [&] { SetDirty("Table1", false); SetDirty("Table1", false); },
         [&] { SetDirty("Table1", true); SetDirty("Table1", false); SetDirty("Table2", false); }},
        {"SideObjectiveCleanTableBeforeTimeout", R"("firstInteractionTimeout": 2, "timeout": 1)",
         [&] { SetDirty("Table1", true); StepSeconds(1.5); SendMaraTo(&Part<OperativeTarget>("Table1")); StepSeconds(1); },
         [&] { SetDirty("Table1", false); SetDirty("Table1", true); SendMaraTo(kettle); StepSeconds(1.1); }},
        {"SideObjectiveCleanTableBeforeTimeout", R"("firstInteractionTimeout": 2, "timeout": 1)",
         [&] { SetDirty("Table1", true); SetDirty("Table1", false); StepSeconds(1.1); },
         [&] { SetDirty("Table1", true); SetDirty("Table2", true); SetDirty("Table1", false); StepSeconds(1.1); }},
        {"SideObjectiveReachTarget", R"("targetName": "Till", "hasMultipleTargets": true, "subTargetNames": ["Tea"])",
         [&] { hub.OnPathWalkerReachedTarget(&Mara(), kettle); },
         [&] { hub.OnPathWalkerReachedTarget(Guest("Baker"), kettle); hub.OnPathWalkerReachedTarget(&Mara(), &Part<PathTarget>("Bun")); }},
        {"SideObjectiveMoveBeforeTimeout", R"("firstInteractionTimeout": 2, "timeout": 1)",
         [&] { StepSeconds(1.5); SendMaraTo(kettle); StepSeconds(1.5); },
         [&] { SendMaraTo(kettle); hub.OnOperativeIdle(&Mara()); StepSeconds(1.1); }},
        {"StandStillSideObjective", R"("timeout": 1)",
         [&] { hub.OnOperativeIdle(&Mara()); StepSeconds(1.1); },
         [&] { hub.OnOperativeIdle(&Mara()); StepSeconds(.7); SendMaraTo(kettle); hub.OnOperativeIdle(&Mara()); StepSeconds(.7); }},
        {"SideObjectiveStopActorFromReachingTarget", R"("actorName": "Cat")",
         [&] { hub.OnClickableActorReachedTarget(Extra<ClickableActor>("Dog"), kettle); },
         [&] { hub.OnClickableActorReachedTarget(Extra<ClickableActor>("Cat"), kettle); }},
        {"SideObjectiveHOPA", "",
         [&] { At<HiddenObject>("Shell").OnFindObject(); },
         [&] {}},
        {"SideObjectiveFillNProgressBars", R"("progressBarNames": ["Net"])",
         [&] { hub.OnProgressPointComplete(&At<ProgressPoint>("Net")); },
         [&] { hub.OnProgressPointComplete(&At<ProgressPoint>("Sail")); }},
        {"SideObjectiveChangeStageBeforeTimeout",
         R"("stageableName": "Pot", "triggerStageIndex": 2, "firstInteractionTimeout": 1, "timeout": 1)",
         [&] { pot.SetStage(1); StepSeconds(1.5); pot.SetStage(2); SendMaraTo(Extra<OperativeTarget>("Pot")); StepSeconds(1.5); },
         [&] { pot.SetStage(2); StepSeconds(1.1); }},
        {"SideObjectiveChangeStageBeforeTimeout",
         R"("stageableName": "Pot", "triggerStageIndex": 2, "firstInteractionTimeout": 1, "timeout": 1)",
         [&] { SendMaraTo(Extra<OperativeTarget>("Pot")); pot.SetStage(2); pot.SetStage(0); StepSeconds(1.5); },
         [&] { pot.SetStage(0); pot.SetStage(2); StepSeconds(1.1); }},
        // clang-format on
    };
    // The waits in the timed cases sit just beside the limits. Moving has 2 seconds for the first
    // step and 1 afterwards: setting out after 1.5 is in time, but 1.1 seconds of idling later on
    // is too long. Standing still is the reverse, so 1.1 seconds at rest win, while 0.7 and 0.7
    // with a move between them do not add up.
    for (const auto& [kind, fields, win, lose] : CASES) {
        const Scene* const scene = LoadScene(Concat(R"([{"name": "Goal", ")", kind, "\": {", fields, "}}]"), kind);
        // The scene has a single root, Goal, and the lookup by base class finds whichever kind was
        // loaded into it.
        SideObjective& objective = *Ref<SideObjective>(scene->Roots().front()->Get<SideObjective>());
        // Plays one run from a fresh start to a verdict. Init and Clear enclose it so that events
        // of one run cannot count in the next.
        const auto isMetAfter = [&](const std::function<void()>& play) {
            objective.Init();
            // Gameplay has to be announced before the events are played, because the first
            // countdown is measured from the start of the day.
            hub.OnTimeManagementGameplayActivated();
            play();
            // Rules such as not burning anything are never completed while they are kept, so for
            // an undecided objective the verdict is what it would get at the end of the timeline.
            // It has to be read before Clear.
            const bool isMet = objective.IsComplete() ? objective.success : objective.succeedAtTimelineEnd;
            objective.Clear();
            return isMet;
        };
        EXPECT_TRUE(isMetAfter(win)) << kind;
        // Losing after winning also proves the reset: the pick-up kind gets only one Bun here, and
        // a count left from the first run would carry it to its goal of 2.
        EXPECT_FALSE(isMetAfter(lose)) << kind;
    }
}

TEST_F(SideObjectiveTest, PaysOnceAndIsRecordedAndAPremiumLevelGoesOnAfterAFailure) {
    layout = R"({"name": "Goal", "SideObjectivePickUpNItems": {"itemName": "Tea", "goal": 2, "reward": 120}})";
    Start("INIT_PC... | Mara\nENDLEVEL | | | | 8");
    // One Tea more than the goal, so the count has to stop at 2 and the reward of 120 must be paid
    // a single time.
    Work({"Tea", "Tea", "Tea"});
    EXPECT_EQ(Objective().Count(), 2);
    EXPECT_TRUE(AwaitResult());
    EXPECT_EQ(Gameplay().score, 120);
    EXPECT_EQ(M::PP()->GetLevelData(LEVEL)->diamond, 0);

    layout = R"({"name": "Goal", "SideObjectiveMoveBeforeTimeout": {"firstInteractionTimeout": 0.5, "reward": 120}})";
    Open();
    // Mara stands idle for a second, twice the half second allowed. The objective is then decided
    // and pays nothing, yet no popup interrupts the premium level.
    StepSeconds(1);
    EXPECT_TRUE(Objective().IsComplete());
    EXPECT_EQ(Gameplay().score, 0);
    EXPECT_THAT(M::UI()->openPopups, testing::IsEmpty());
}

TEST_F(SideObjectiveTest, TheFirstCountdownOfADayIsTheLongOne) {
    // Pot moves to its second stage by itself after one second, which is the trigger stage of the
    // objective.
    things =
        R"({"name": "Pot", "Stageable": {"stages": [{}, {}], "autoActionType": "NextStage", "autoActionTimeout": 1}})";
    layout = R"({"name": "Goal", "SideObjectiveChangeStageBeforeTimeout": {
                  "stageableName": "Pot", "triggerStageIndex": 1, "firstInteractionTimeout": 4, "timeout": 1}})";
    Open();
    // The stage changes at about 1 second. The short countdown would be over at about 2, so being
    // undecided at 3 shows that the long one of 4 seconds is running, and it ends at about 5,
    // before the check at 6.
    StepSeconds(3);
    EXPECT_FALSE(Objective().IsComplete());
    StepSeconds(3);
    EXPECT_TRUE(Objective().IsComplete());
}

TEST_F(SideObjectiveTest, ACountdownRestsWhileAMinigameIsPlayed) {
    layout =
        R"({"name": "Goal", "SideObjectiveMoveBeforeTimeout": {"firstInteractionTimeout": 2}}, {"name": "Game", "Minigame": {}})";
    Open();
    M::LM()->Pause();
    M::MGM()->Find("Game")->Init({});
    // Three seconds exceed the limit of two, but none of them count while the minigame is open.
    // After it ends the two seconds run out as usual.
    StepSeconds(3);
    EXPECT_FALSE(Objective().IsComplete());
    M::MGM()->Find("Game")->OnMinigameFinish(false);
    StepSeconds(2);
    EXPECT_TRUE(Objective().IsComplete());
}

TEST_F(SideObjectiveTest, AGuestWhoMayNotWaitGoesThroughItsOrdersAgainAndTheDayStillEnds) {
    layout = R"({"name": "Goal", "SideObjectiveServeOrderBeforeTimeout": {"targetCustomerName": "Baker"}})";
    // The ampersand gives the guest two orders, one after the other, which the loop below serves
    // one at a time.
    Start("INIT_PC... | Mara\nORDER | Baker | Tea & Bun | Table1\nENDLEVEL | | | | 30");
    const Ref<Customer> guest = &AwaitOrderAt("Table1");
    int rounds = 0;
    // Goes on while an order is open or another is to follow. The assertion stops the test if the
    // guest never finishes, and more than one round proves that the orders were repeated.
    for (; guest->order->active || guest->HasNextOrder(); ++rounds) {
        ASSERT_LT(rounds, 10);
        for (const char* dish : {"Tea", "Bun"}) {
            // Each order must ask for exactly this dish, so every round has to start again with
            // Tea and go on to Bun.
            EXPECT_THAT(AwaitOrderAt("Table1").order->itemsLeft, testing::ElementsAre(&Part<Item>(dish))) << dish;
            Work({dish, "Table1"});
        }
    }
    EXPECT_GT(rounds, 1);
    AwaitPayer();
    Work({"Till"});
    AwaitResult();
    EXPECT_TRUE(Objective().success);
}

TEST_F(SideObjectiveTest, InFreeToPlayAnUnbrokenRulePaysTheMasterValueAndABrokenOneFailsTheLevelOnce) {
    edition = FREE_TO_PLAY;
    difficulty = 1;
    layout = R"({"name": "Goal", "SideObjectiveServeOrderBeforeTimeout": {"reward": 7}})";
    Start("INIT_PC... | Mara\nENDLEVEL | | | | 1");
    Gameplay().AddScore(200, nullptr, false);
    EXPECT_TRUE(AwaitResult());
    // The rule was never broken, so it pays at the end: 200 + 100 = 300. The reward of 7 from the
    // layout is not what is paid here.
    EXPECT_EQ(Gameplay().score, 300);

    Open();
    int verdicts = 0;
    Hub().SideObjectiveComplete.Subscribe(&listener, [&] { ++verdicts; });
    // In free-to-play the first failed order loses the level and brings up the payment popup at
    // once. The second one finds the objective already decided, so no further verdict is
    // announced.
    EndOrder("Baker", false);
    EXPECT_TRUE(M::UI()->paymentPopup->IsListed());
    EndOrder("Baker", false);
    EXPECT_EQ(verdicts, 1);
}

}  // namespace
