/*
 * Visits to a service point are judged by the kind of interaction it settles on: service,
 * checkout, cleaning or a refusal called NoNo. The choice follows from the guest's current action,
 * the tray, the dirt and the served flag, so the tests bring about one such moment after another
 * and call Visit. Further tests interrupt the work by a second cleaner, a self-cleaning or a
 * vanishing guest, and check that supplies are used once and the operative comes free. The last
 * two listen to the dialogue spoken during service.
 */
#include "engine/queries/Collider.h"
#include "engine/widgets/Text.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "support/KitchenTest.h"
#include "world/customers/Customer.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ServicePoint.h"
#include "world/stations/Stocker.h"

using testing::ElementsAre;

class ServicePointTest : public KitchenTest {
protected:
    static OrderTarget& Table() { return Part<OrderTarget>("Table1"); }

    // The type is read after the work has ended, so it tells what the finished visit was, refusals
    // included.
    std::string_view Visit() {
        Work({"Table1"});
        return EnumName(Part<ServicePoint>("Table1").interactionType);
    }

    // Returns with the tea served and the guest at Checkout but not yet dealt with, so the
    // caller's next visit is the one about the bill.
    Customer& ServeTeaUntilPaying() {
        Customer& guest = AwaitOrderAt("Table1");
        Work({"Tea", "Table1"});
        Await("the wish to pay", [&] { return guest.CurrentAction() == CustomerAction::Checkout; });
        return guest;
    }

    // Who says what until the work is over.
    std::vector<std::string> Overhear(std::string_view station, const Customer& guest) {
        std::vector<std::string> heard;
        Tap(station);
        // The condition doubles as the recorder: each time it is asked, it notes the bubbles in
        // sight, and it ends the wait once Mara is idle.
        Await("the service", [&] {
            for (const BubbleSpeaker* speaker : {Mara().bubbleSpeaker.Get(), guest.GetBubbleSpeaker()}) {
                const Bubble* const bubble = speaker->bubble;
                if (!bubble || !bubble->IsShown() || bubble->GetBubbleType() != BubbleType::Simple) continue;
                const std::string line =
                    (speaker == Mara().bubbleSpeaker ? "Mara: " : "guest: ") + bubble->textT->GetText();
                // A bubble stays up over many polls, so a line equal to the last one is dropped.
                // The same line said twice running by one speaker would therefore count once.
                if (heard.empty() || heard.back() != line) heard.push_back(line);
            }
            return !Mara().IsBusy();
        });
        return heard;
    }

    static constexpr auto TEA = "ORDER | Baker | Tea | Table1";
};

TEST_F(ServicePointTest, DoesWhatEachMomentOfAVisitAsks) {
    // A thinking time of 8 leaves room to carry Tea and make a visit while the guest is still
    // thinking.
    WriteTable("yard/Customers", "#object | #satisfactionDropSpeed | #thinkingTime | #1\nBaker | | 8 | guest");
    Open("ORDER | Baker | Tea Bun | Table1 | 5");
    EXPECT_EQ(Visit(), "NoNo") << "nobody is there";

    Await("the guest", [] { return Table().customer && Table().customer->CurrentAction() == CustomerAction::Think; });
    Carry("Tea");
    EXPECT_EQ(Visit(), "NoNo") << "the guest still thinks";

    Customer& guest = AwaitOrderAt("Table1");
    EXPECT_EQ(Visit(), "Service");
    // Tea was on the tray, so this visit serves it and leaves Bun owed; with the tray now empty,
    // the next one is refused.
    EXPECT_EQ(guest.order->ToString(), "ORDER: Bun");
    EXPECT_EQ(Visit(), "NoNo") << "nothing of the order is on the tray";
    EXPECT_TRUE(guest.IsSatisfactionDropAllowed());

    Carry("Bun Bun");
    // The served flag alone must block service: the tray holds what is wanted, and clearing the
    // flag lets the same visit succeed.
    Table().served = true;
    EXPECT_EQ(Visit(), "NoNo") << "it has been served";
    Table().served = false;
    EXPECT_EQ(Visit(), "Service");
    // Two Buns were carried and one was owed, so one stays on the tray.
    EXPECT_EQ(Tray(), "Bun");

    // The first round waits for the dirt the guest leaves, the second sets it by hand. Unlike
    // service, cleaning has to go ahead whatever the served flag says.
    for (const bool served : {false, true}) {
        if (served) Table().SetDirty(true);
        Await("the dirt", [] { return Table().isDirty; });
        Table().served = served;
        EXPECT_EQ(Visit(), "Cleaning");
        EXPECT_FALSE(Table().isDirty);
    }
}

TEST_F(ServicePointTest, AnOrderIsAsLargeAfterARefusalAsBefore) {
    Open(TEA);
    const Customer& guest = AwaitOrderAt("Table1");
    EXPECT_EQ(Visit(), "NoNo");
    // The second gives the bubble time to settle after the refusal before its scale is read.
    StepSeconds(1);
    ASSERT_TRUE(guest.GetBubble());
    EXPECT_NEAR(guest.GetBubble()->object->Scale().y, 1, .01);
}

TEST_F(ServicePointTest, ARefusalIsNoJobInARow) {
    Open(TEA);
    AwaitOrderAt("Table1");
    int series = 0;
    M::EM()->InteractionSeries.Subscribe(&listener, [&] { ++series; });
    EXPECT_EQ(Visit(), "NoNo");
    EXPECT_EQ(series, 0);
}

TEST_F(ServicePointTest, AGatedPlaceRefusesAndBuysNoPatience) {
    AddStocker("Firewood", ">Tea", R"("initialCount": 0)");
    changes = R"("Table1": {"ServiceConditionStocker": {"stocker": "Firewood", "conditionType": "NotEmpty"}})";
    Open(TEA);
    const Customer& guest = AwaitOrderAt("Table1");
    Carry("Tea");

    Tap("Table1");
    // Patience is held from the tap on, while the operative is on her way; the refusal has to
    // release it, or tapping a closed place would buy time for free.
    EXPECT_FALSE(guest.IsSatisfactionDropAllowed());
    Work({});
    EXPECT_TRUE(Refused("Table1"));
    EXPECT_TRUE(guest.IsSatisfactionDropAllowed());

    // A stock of 1 meets NotEmpty. Tea was not used up by the refusal, so it is not carried again.
    Part<Stocker>("Firewood").SetCounter(1);
    EXPECT_EQ(Visit(), "Service");
}

TEST_F(ServicePointTest, BillsOnTheSpotOrSendsToTheTill) {
    const struct {
        const char *autoBill, *till, *type;
        bool paid;
    } cases[] = {
        {"false", R"("CheckoutRegister": {"operativeRole": "Helper1"})", "Checkout", true},
        {"true", R"("CheckoutRegister": {"operativeRole": "Helper1"})", "NoNo", false},
        {"true", R"("active": false)", "NoNo", true},
    };
    for (const auto& [autoBill, till, type, paid] : cases) {
        SCOPED_TRACE(Concat(autoBill, " ", till));
        changes = Concat(
            R"("Table1": {"OrderTargetTable": {"paymentType": "Here", "cleanable": false}, "ServicePoint": {"autoBill": )",
            autoBill, R"(}}, "Till": {)", till, "}");
        Open(TEA);
        const Ref<Customer> guest = &ServeTeaUntilPaying();
        EXPECT_EQ(Visit(), type);
        EXPECT_EQ(guest->paid, paid);
        EXPECT_EQ(Mara().Current() == Part<ServicePoint>("Table1").node, paid) << "or she went to the till";
    }
}

TEST_F(ServicePointTest, CleansOnlyWithItsSupplyAndVanishesOnlyThen) {
    changes =
        R"("Table1": {"OrderTargetTable": {"dirtyOnInit": true, "cleaningItems": ["Bun"]}, "ServicePoint": {"destroyAfterClean": true}},
                 "Table2": {"OrderTargetTable": {"dirtyOnInit": true, "cleaningItems": ["Bun"]}})";
    Open();
    // A Ref can be tested after its object is destroyed, which the later check relies on; a plain
    // reference could not.
    const Ref<OrderTarget> table = &Table();
    Work({"Table1"});
    ASSERT_TRUE(table);
    EXPECT_TRUE(table->isDirty);

    // The second tap on Table1 is for a place that vanishes with the first cleaning, and Tea must
    // still be fetched after it. The Bun is gone from the tray, as it was the supply.
    Work({"Bun", "Table1", "Table1", "Tea"});
    EXPECT_FALSE(table);
    EXPECT_EQ(Tray(), "Tea");

    // SelfClean works without the supply: the tray holds Tea and no Bun.
    Part<ServicePoint>("Table2").SelfClean();
    EXPECT_FALSE(Part<OrderTarget>("Table2").isDirty);
}

TEST_F(ServicePointTest, TwoWhoComeToCleanOnePlaceUseOneSupply) {
    changes = R"("Table1": {"OrderTargetTable": {"dirtyOnInit": true, "cleaningItems": ["Bun"]}})";
    Open("INIT_PC | Odo");
    Work({"Bun", "Bun"});
    Tap("Table1");
    Await("the cleaning", [] { return Table().isBeingCleaned; });
    // The helper is sent directly while Mara is already cleaning, so both are at the same dirt; of
    // the two Buns one must remain.
    Part<ServicePoint>("Table1").Interact(*M::LM()->GetOperativeByRole(OperativeRole::Helper1), [] {});
    Work({});
    EXPECT_FALSE(Table().isDirty);
    EXPECT_EQ(Tray(), "Bun");
}

TEST_F(ServicePointTest, AKeyGoesBackToItsRackAlsoUnderTheCleanersHands) {
    Add("Key", "Station", R"("Item": {}, "KeySetter": {}, "Stocker": {"initialCount": 0})");
    changes = R"("Table1": {"OrderTargetTable": {"dirtyOnInit": true, "key": "Key"}})";
    Open();
    const Ref<ServicePoint> point = &Part<ServicePoint>("Table1");

    // All three jobs are lined up before the cleaning starts, so one more visit to the table is
    // still waiting when the table goes.
    for (const char* station : {"Table1", "Table1", "Tea"}) Tap(station);
    Await("the cleaning", [] { return Table().isBeingCleaned; });
    // Cleaning itself in the middle of Mara's work removes the point. Her queue must go on to Tea,
    // and the key, whose stock began at 0, must come back once and not twice.
    point->SelfClean();
    EXPECT_FALSE(point);
    Work({});
    StepSeconds(2);
    EXPECT_EQ(Tray(), "Tea");
    EXPECT_EQ(Part<Stocker>("Key").Count(), 1);
}

TEST_F(ServicePointTest, AnItemOrTheDirtCallsForAnotherOperative) {
    changes = R"("Table1": {"ServicePoint": {"cleaner": "Helper2",
                 "customItemsForOperatives": [{"item": "Bun", "operativeRole": "Helper1"}]}})";
    Open("INIT_PC | Odo\nINIT_PC | Pia\nORDER | Baker | Tea Bun | Table1");
    const ServicePoint& point = Part<ServicePoint>("Table1");
    AwaitOrderAt("Table1");
    Work({"Tea", "Bun"});
    EXPECT_EQ(Visit(), "Service");
    // Bun is assigned to Helper1, who is Odo, and he serves the whole order, Tea included. The
    // dirt later calls for Helper2, who is Pia.
    EXPECT_EQ(point.operative->object->name, "Odo");
    EXPECT_EQ(Tray(), "");

    Await("the dirt", [] { return Table().isDirty; });
    EXPECT_EQ(Visit(), "Cleaning");
    EXPECT_EQ(point.operative->object->name, "Pia");
}

TEST_F(ServicePointTest, AGuestWhoVanishesWhileServedLeavesTheOperativeFree) {
    Open(TEA);
    Customer& guest = AwaitOrderAt("Table1");
    Carry("Tea");
    Tap("Table1");
    // The guest's bubble is hidden once the service begins, which marks the moment to remove the
    // guest. After that the reference is dead, so the last wait looks at Mara alone.
    Await("the service", [&] { return !guest.GetBubble()->IsShown(); });
    guest.object->Destroy();  // as when its script is torn down
    Await("the end of the work", [] { return !Mara().IsBusy(); });
}

TEST_F(ServicePointTest, TheTwoSpeakInTurnWhileItServes) {
    changes =
        R"("Table1": {"ServicePoint": {"dialogues": [{}, {"operativeFirst": false, "operativeTexts": ["ui_ok", "ui_no", "ui_ok"], "customerTexts": ["ui_yes"]}]}})";
    Open("ORDER | Baker | Tea | Table1");
    Customer& guest = AwaitOrderAt("Table1");
    // Picks the second dialogue, where the guest begins. The guest has one text and Mara three, so
    // after the first exchange she says the rest by herself.
    guest.dialogueOptionIndex = 1;
    Carry("Tea");
    EXPECT_THAT(Overhear("Table1", guest), ElementsAre("guest: Yes", "Mara: OK", "Mara: No", "Mara: OK"));
    EXPECT_TRUE(guest.order->success);
}

TEST_F(ServicePointTest, ASimpleServiceSpeaksAsWrittenAndUnlocksWhatFollows) {
    AddItem("Weighing", ItemType::Service);
    things += R"({"name": "Scales", "from": "Places/Service", "position": [3, 0.5], "SimpleServicePoint": {
        "targetToUnlock": "Bun", "dialogues": [{"operativeTexts": ["ui_ok"], "customerTexts": ["a", "b"]}]}})";
    // The collider starts disabled, so finding it enabled at the end shows that targetToUnlock
    // took effect.
    changes = R"("Bun": {"BoxCollider": {"enabled": false}})";
    Open("SIMPLE_SERVICE | Baker | Weighing | Scales");
    Customer& guest = AwaitOrderAt("Scales");
    const std::shared_ptr<Order> order = guest.order;
    guest.useAutoDialog = true;

    // The key ui_ok is expected as it stands here, whereas the dialogue at the table turned it
    // into OK.
    EXPECT_THAT(Overhear("Scales", guest), ElementsAre("Mara: ui_ok", "guest: a", "guest: b"));
    Step(2);
    EXPECT_TRUE(order->success);
    EXPECT_TRUE(At<Collider>("Bun").IsEnabled());
}
