/*
 * Plays visits to the various kinds of places: tables, changing and hotel rooms, boats with
 * berths, beach places put out by a key, and simple services. The scene pieces below are JSON text
 * that a test puts into `things` before Open; the test then serves, cleans or disturbs the visit
 * and compares the diary with the expected story. Several tests run a list of cases and open the
 * level anew for each, so a case must leave nothing behind that spoils the next.
 */
#include "world/customers/GuestTest.h"

#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "engine/queries/Collider.h"
#include "world/places/Chair.h"
#include "world/places/OrderTargetBoat.h"
#include "world/places/OrderTargetParking.h"
#include "world/places/OrderTargetSlot.h"
#include "world/stations/Stocker.h"

namespace {

using VisitTest = GuestTest;

// The boat starts at x = 6, away from its berth at x = 3, so a test can tell that it came back to
// the berth and not to where it began. Far stands in for it between launcher and catcher and is
// inactive until then.
constexpr auto HARBOUR = R"(
    {"name": "Berth", "from": "Places/Berth", "position": [3, -3.8, -3.8], "OrderTargetSlot": {"queueTargets": ["Waiting1"]}},
    {"name": "Boat", "from": "Places/Boat", "position": [6, -3.8, -3.8], "OrderTargetBoat": {"queueTargets": ["Waiting1"], "distantBoat": "Far"}},
    {"name": "Harbour", "OrderTargetParking": {"orderTargetSlots": ["Berth"]}},
    {"name": "Far", "active": false},
    {"name": "Launcher", "tag": "DistantBoatLauncher", "position": [-8, 6]}, {"name": "Catcher", "tag": "DistantBoatCatcher", "position": [8, 6]})";

// The key leads to a template and the slot in which it is set up, one entry in each list. There is
// a single key in stock, so the count shows whether it is in use.
constexpr auto BEACH = R"(
    {"name": "Rack", "tag": "BEACH", "from": "Places/Rack", "OrderTarget": {"queueTargets": ["Waiting1"]},
     "OrderTargetVariantSwitch": {"keys": ["Key"], "orderTargetTemplates": ["@Places/Variant"], "orderTargetSlots": ["Pitch"]}},
    {"name": "Pitch", "from": "Places/Slot", "position": [3, -3.6, -3.6], "OrderTargetSlot": {"queueTargets": ["Waiting1"]}},
    {"name": "Key", "from": "Stations/Station", "position": [5, 3.9, 3.9], "SpriteRenderer": {"sprite": "Art/Cafe/Props/key"},
     "Item": {}, "KeySetter": {"variantSwitch": "Rack"}, "Stocker": {"initialCount": 1, "maxCount": 1}})";

// Drape and Bolt make the state of a room visible: one is switched on while guests are inside, the
// other while the room is kept, and the release turns them off again.
constexpr auto ROOMS = R"(
    {"name": "Cubicle", "from": "Places/Room", "position": [3, 0.6, 0.6], "children": [{"name": "Drape"}],
     "OrderTargetChangingRoom": {"paymentType": "Auto", "actionObjects": [
        {"object": "Drape", "actionType": "Consume", "setAsActive": true}, {"object": "Drape", "actionType": "Release"}]}},
    {"name": "Suite", "from": "Places/HotelRoom", "position": [6, 0.6, 0.6], "children": [{"name": "Bolt"}],
     "OrderTargetChangingRoom": {"actionObjects": [
        {"object": "Bolt", "actionType": "Keep", "setAsActive": true, "delay": 0.3}, {"object": "Bolt", "actionType": "Release"}]}},
    {"name": "Hatch", "from": "Places/Spot", "position": [3, -2.4, -2.4]},
    {"name": "Scales", "from": "Places/Service", "position": [6, -2.4, -2.4],
     "OrderTargetSimple": {"serviceIcon": "Art/Items/tea", "hideWhenNoOrder": true}})";

TEST_F(VisitTest, AGroupSitsEatsAndItsFirstPaysAtTheTill) {
    things = R"({"name": "Long", "from": "Places/Table4", "position": [4, -2.4, -2.4]})";
    Open("ORDER | Baker Child Painter | Tea Bun | TABLE");
    auto& table = Part<OrderTargetOccupiable>("Long");
    Customer& guest = AwaitOrderAt("Long");
    const PathWalker* const group[] = {&guest, guest.followers[0], guest.followers[1]};
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(group[i]->object->Position().XY(), table.chairs[i]->object->Position().XY());
        EXPECT_TRUE(group[i]->actor->IsSitting());
        // A seated figure looks west by being mirrored, which shows as a negative scale in x.
        EXPECT_EQ(group[i]->object->Scale().x < 0, table.chairs[i]->direction == Dir::W);
    }

    // The items go round in the order of the group: tea to the guest, the bun to the first
    // follower. The third has none but still gets a dish, while the fourth chair, which is empty,
    // does not.
    Work({"Tea", "Bun", "Long"});
    EXPECT_EQ(guest.actor->GetCurrentAnimationName(), "drink");
    EXPECT_EQ(group[1]->actor->GetCurrentAnimationName(), "eat");
    for (int i = 0; i < 4; ++i) EXPECT_EQ(table.chairs[i]->dishRenderer->IsEnabled(), i < 3) << i;

    AwaitPayer();
    // The table is dirty and has no customer as soon as the payer gets up, yet it stays reserved
    // because the followers are still sitting there.
    EXPECT_TRUE(table.isDirty && table.dirtySpriteRenderer->IsEnabled());
    EXPECT_TRUE(!table.customer && table.IsReserved()) << "the others stay seated";
    Work({"Till"});
    AwaitEverybodyGone();
    EXPECT_EQ(diary, "orders served consumes checkout pays");
    EXPECT_THAT(M::LM()->customersGoingToDespawn, testing::IsEmpty());
}

TEST_F(VisitTest, WhoIsNotServedLeavesWithoutPaying) {
    things = Concat(ROOMS, ',', BEACH);
    // The guest at the beach never gets a place without the key, so that story lacks "orders". The
    // simple service ends with an extra "unhelped".
    const std::pair<const char*, const char*> CASES[] = {
        {"ORDER | Baker Child | Tea | Table2", "orders timeout unserved"},
        {"ORDER | Baker Child | Tea | CLOTHES", "orders timeout unserved"},
        {"ORDER | Baker Child | Tea | HOTEL", "orders timeout unserved"},
        {"ORDER | Baker | Tea | Hatch(obt=Fill)", "orders timeout unserved"},
        {"ORDER | Baker | Tea | BEACH(key=Key)", "timeout unserved"},
        {"SIMPLE_SERVICE | Baker | | Scales", "orders timeout unserved unhelped"},
    };
    // Faster dropping hearts shorten the wait for a guest to give up. The table has to be written
    // before Open to take effect in the level.
    WriteTable("yard/LevelModifiers", "#modifier | #1\n satisfactionDropSpeed | 2\n simpleServiceDropSpeed | 2");
    for (const auto& [row, story] : CASES) {
        SCOPED_TRACE(row);
        Open(row);
        AwaitEverybodyGone();
        EXPECT_EQ(diary, story);
        // Whatever the case, giving up must also undo what the visit switched on: the bolt is off
        // and the service can no longer be tapped.
        EXPECT_FALSE(At("Bolt").IsActiveSelf());
        EXPECT_FALSE(At<Collider>("Scales").IsEnabled());
    }
}

TEST_F(VisitTest, EachWayOfPaying) {
    const std::pair<const char*, const char*> CASES[] = {
        {"Auto", "orders served consumes pays"},
        {"None", "orders served consumes"},
        {"Here", "orders served consumes checkout pays"},
        {"AtDesk", "orders served consumes checkout pays"},  // of which there is none
    };
    // With the till out of the scene "AtDesk" has no desk to go to, and the guest has to settle
    // the bill at the place, as with "Here".
    changes = R"("Till": {"active": false})";
    for (const auto& [payment, story] : CASES) {
        SCOPED_TRACE(payment);
        things =
            Concat(R"({"name": "Hatch", "from": "Places/Spot", "position": [-3, 3], "ServicePoint": {"autoBill": false},
                            "OrderTarget": {"paymentType": ")",
                   payment, "\"}}");
        Open("ORDER | Baker | Tea | Hatch");
        const Ref<Customer> guest = &Serve("Tea", "Hatch");
        // Relies on the order of the CustomerAction values: Leave and whatever comes after it mean
        // that consuming is over.
        Await("the bill", [&] { return guest->nextAction >= CustomerAction::Leave; });
        // The visit is made in every case. For "Auto" and "None" it has nothing to collect and
        // must add no word to the diary.
        Work({"Hatch"});
        AwaitEverybodyGone();
        EXPECT_EQ(diary, story);
    }
}

TEST_F(VisitTest, GuestsGoIntoTheChangingRoom) {
    things = ROOMS;
    Open("ORDER | Baker Child | Tea | CLOTHES");
    EXPECT_FALSE(At("Drape").IsActiveSelf());
    Customer& guest = Serve("Tea", "Cubicle");
    Await("the curtain", [] { return At("Drape").IsActiveSelf(); });
    // The curtain closes once the guest stands inside, not on the way in.
    EXPECT_EQ(guest.object->Position().XY(), At("Cubicle/Inside").Position().XY());

    AwaitEverybodyGone();
    EXPECT_FALSE(At("Drape").IsActiveSelf());
    // Changing clothes leaves no "consumes", and the automatic payment no "checkout".
    EXPECT_EQ(diary, "orders served pays");
}

TEST_F(VisitTest, AHotelRoomIsKeptWhileItsGuestsDine) {
    things = ROOMS;
    // The parts around "&" belong together in pairs: tea in the hotel room, then the bun at a
    // table.
    Open("ORDER | Baker Child | Tea & Bun | HOTEL & TABLE");
    Customer& guest = Serve("Tea", "Suite");
    AwaitOrderAt("Table2");
    // While the guest dines the room still counts as hers through virtualCustomer: bolted and not
    // yet dirty. It turns dirty and opens only after she has left for good, and she pays once for
    // both.
    EXPECT_EQ(Place("Suite").virtualCustomer, &guest);
    EXPECT_TRUE(At("Bolt").IsActiveSelf());
    EXPECT_FALSE(Place("Suite").isDirty);

    Work({"Bun", "Table2"});
    PayAtTheTill();
    AwaitEverybodyGone();
    EXPECT_TRUE(Place("Suite").isDirty);
    EXPECT_FALSE(At("Bolt").IsActiveSelf());
    EXPECT_EQ(diary, "orders served orders served consumes checkout pays");
}

TEST_F(VisitTest, ABoatComesBackToItsBerthEveryTime) {
    things = HARBOUR;
    Open("ORDER | Baker Child | Tea | BOAT\n ORDER | Painter | Bun | BOAT | 1");
    // The second round shows that the boat can be boarded again after its return.
    for (const char* item : {"Tea", "Bun"}) {
        const Ref<Customer> guest = &Serve(item, "Boat");
        EXPECT_EQ(guest->actor->GetCurrentSkeletonType(), SkeletonType::Boat);
        Await("the crossing", [] { return At("Far").IsActiveSelf(); });
        // The guest travels along at the bow during the crossing.
        EXPECT_LT((guest->object->Position() - At("Bow").Position()).Length(), .001f);
        // The next guest waits in the queue through a whole crossing and would otherwise run out
        // of hearts.
        if (Customer* next = Holder("Waiting1")) next->SetSatisfaction(5);

        Await("the payment", [&] { return guest->paid; });
        EXPECT_LT((At("Boat").Position() - At("Berth").Position()).Length(), .001f);
    }
    AwaitEverybodyGone();
    EXPECT_EQ(diary, "orders served pays orders served pays");
}

TEST_F(VisitTest, InABoatOnlyTheWaitForTheOrderEndsAVisit) {
    things = HARBOUR;
    Open("ORDER | Baker | Tea | BOAT");
    // Before the order is served an empty heart ends the visit as usual.
    AwaitOrderAt("Boat").SetSatisfaction(.01f);
    AwaitEverybodyGone();
    EXPECT_EQ(diary, "orders unserved");

    Open("ORDER | Baker | Tea | BOAT");
    Customer& guest = Serve("Tea", "Boat");
    // Without a berth the boat cannot come in, so the served guest sits on board while the last
    // heart runs out. The extra second gives a timeout the chance to show itself, and none may
    // come.
    At("Berth").SetActive(false);
    guest.SetSatisfaction(.01f);
    Await("the last heart", [&] { return guest.satisfaction == 0; });
    StepSeconds(1);
    At("Berth").SetActive(true);
    AwaitEverybodyGone();
    // Once the berth is back the guest goes ashore and leaves, without a timeout but also without
    // paying.
    EXPECT_EQ(diary, "orders served");
}

TEST_F(VisitTest, AKeyPutsOutAPlaceWhichCleaningTakesAway) {
    things = BEACH;
    Open("ORDER | Baker | Tea | BEACH(key=Key)");
    Await("the wish", [] { return Holder("Waiting1") && Holder("Waiting1")->GetBubble(); });
    // Counted before anything is put out, to find out at the end whether the slot has been cleared
    // completely.
    const size_t parts = At("Pitch").Children().size();
    Work({"Key"});
    EXPECT_EQ(Part<Stocker>("Key").Count(), 0);
    EXPECT_FALSE(Part<OrderTargetSlot>("Pitch").IsFree());

    Serve("Tea", "Variant");
    AwaitEverybodyGone();
    // Cleaning takes the place away: the slot is free and the key is back in stock.
    Work({"Variant"});
    Await("the key", [] { return Part<Stocker>("Key").Count() == 1; });
    EXPECT_TRUE(Part<OrderTargetSlot>("Pitch").IsFree());
    EXPECT_EQ(At("Pitch").Children().size(), parts) << "nothing is left of it";
    EXPECT_EQ(diary, "orders served consumes pays");
}

TEST_F(VisitTest, ASimpleServiceGivesTheHeartsBackAndSendsTheGuestOn) {
    things = ROOMS;
    Open("SIMPLE_SERVICE | Baker | | Scales(tgt=Table1)");
    Customer& guest = AwaitOrderAt("Scales");
    StepSeconds(2);
    EXPECT_TRUE(At<Collider>("Scales").IsEnabled());
    // The mood falls during the wait for the service; the service then restores the hearts to the
    // 4 of the arrival.
    EXPECT_NEAR(guest.GetBubble()->GetMoodValue(), 4.5, .02);

    Work({"Scales"});
    Await("the table", [&] { return Holder("Table1") == &guest; });
    EXPECT_EQ(guest.satisfaction, 4) << "as on arrival";
    EXPECT_FALSE(At<Collider>("Scales").IsEnabled());
    PayAtTheTill();
    AwaitEverybodyGone();
    // The second "orders" is noted at Table1. Nothing is handed over there, so no second "served"
    // follows.
    EXPECT_EQ(diary, "orders served helped orders consumes checkout pays");
}

TEST_F(VisitTest, AHotelRoomIsFreeForTheNextWhenItsGuestGivesUpOnTheWayThere) {
    things = R"({"name": "Suite", "from": "Places/HotelRoom", "position": [6, 0.6, 0.6],
                 "OrderTargetChangingRoom": {"queueTargets": ["Waiting1"]}})";
    Open("ORDER | Baker | Tea | HOTEL\n ORDER | Painter | Tea | HOTEL");
    StepSeconds(2);
    Customer* const next = Holder("Waiting1");
    // After two seconds the guest holds the room but has not used it. It is still clean, so the
    // next one gets it within the same call.
    Holder("Suite")->PerformAction(CustomerAction::ForcedLeave);
    EXPECT_TRUE(next && Holder("Suite") == next);
}

TEST_F(VisitTest, WhoGivesUpAtTheTillDoesNotSoilTheRoomAgain) {
    things = ROOMS;
    Open("ORDER | Baker | Tea | HOTEL");
    Customer& guest = Serve("Tea", "Suite");
    AwaitPayer();
    // The room is cleaned while its guest stands at the till. Her giving up afterwards releases it
    // a second time, which must not make it dirty again.
    Work({"Suite"});
    guest.SetSatisfaction(0);
    AwaitEverybodyGone();
    EXPECT_FALSE(Place("Suite").isDirty);
}

TEST_F(VisitTest, AFlawedHarbourHoldsNobodyUp) {
    things = HARBOUR;
    // Each flaw is applied after Open, since it changes objects of the loaded level. In the first
    // the launcher and the catcher share one position, so the crossing has no length; that is no
    // error and leaves the log empty.
    const std::pair<const char*, std::function<void()>> FLAWS[] = {
        {"", [] { At("Catcher").SetPosition(At("Launcher").Position()); }},
        {"Could not find distant boat catcher object", [] { At("Catcher").SetActive(false); }},
        {"There is no parking for the boat Boat", [] { At("Harbour").SetActive(false); }},
    };
    for (const auto& [complaint, spoil] : FLAWS) {
        SCOPED_TRACE(complaint);
        Open("ORDER | Baker | Tea | BOAT");
        spoil();
        Serve("Tea", "Boat");
        AwaitEverybodyGone();
        EXPECT_EQ(diary, "orders served pays");
        // Taking the log out empties it, so the next case sees just its own complaint.
        EXPECT_EQ(Join(std::exchange(DebugManager::errorLog, {}), "\n"), complaint);
    }
}

TEST_F(VisitTest, ABoatWithoutABerthLetsTheLevelEndAndIsMooredEvenEmpty) {
    things = HARBOUR;
    Start("INIT_PC | Mara\n ORDER | Baker | Tea | BOAT");
    Serve("Tea", "Boat");
    // The boat can no longer moor, but the level must not wait for it before giving its result.
    At("Berth").SetActive(false);
    AwaitResult();

    Open("ORDER | Baker | Tea | BOAT");
    Customer& guest = Serve("Tea", "Boat");
    At("Berth").SetActive(false);
    // A boat back from its trip is listed with the parking while no berth is free. Its guest
    // vanishes at that point, and the empty boat still has to get the berth when it returns.
    Await("the return", [] { return !Part<OrderTargetParking>("Harbour").orderTargets.empty(); });
    guest.InstantLeave();
    At("Berth").SetActive(true);
    Await("the mooring", [] { return At("Boat").Position() == At("Berth").Position(); });
}

TEST_F(VisitTest, ASlotShowsItsPlaceAfterAnAnimationAndMayLetGoOfItEarly) {
    // The unfolding lasts 2 seconds and reports its end by an event; the slot shows the real place
    // upon that event.
    WriteContent("resources/Unfolding.controller.json", R"({"triggers": ["on_spawn_trigger"], "states": {
        "Folded": {"on": {"on_spawn_trigger": "Unfolding"}},
        "Unfolding": {"tracks": {"Bundle:scale": [[0, 0], [2, 1]]}, "events": [[2, "OnSpawnAnimationEnd"]], "on": {"end": "Folded"}}}})");
    things = BEACH;
    // Inserts the animator and the bundle into the description of Pitch, right before its slot.
    // The search text must match the one in BEACH to the letter.
    things.insert(
        things.find(R"("OrderTargetSlot": {)"),
        R"("Animator": {"controller": "Unfolding"}, "children": [{"name": "Bundle", "SpriteRenderer": {}}], )");
    Open("ORDER | Baker | Tea | BEACH(key=Key)");
    auto& slot = Part<OrderTargetSlot>("Pitch");
    slot.releaseBeforeConsume = true;
    Work({"Key"});
    const Ref<OrderTarget> variant = slot.orderTarget;
    EXPECT_FALSE(variant->object->IsActiveSelf());
    // Until the place appears, the bundle wears its sprite, so the right thing is seen unfolding.
    EXPECT_EQ(At<SpriteRenderer>("Bundle").sprite, variant->object->Get<SpriteRenderer>()->sprite);

    Await("the unfolding", [&] { return variant->object->IsActiveSelf(); });
    AwaitOrderAt("Variant");
    EXPECT_FALSE(slot.IsFree());
    Work({"Tea", "Variant"});
    Step(2);
    // With releaseBeforeConsume the slot is free as soon as the guest is served, although he is
    // still there.
    EXPECT_TRUE(slot.IsFree() && variant->customer);
}

TEST_F(VisitTest, APlaceThatStandsReadyIsTakenWithoutAnotherKey) {
    things = BEACH;
    Open("ORDER | Baker | Tea | BEACH(key=Key) | 10\n ORDER | Painter | Tea | BEACH(key=Key) | 20");
    // The key is used once for both guests. The first leaves unserved, so there is nothing to
    // clean and the place stays out for the second.
    Work({"Key"});
    for (const char* name : {"Baker", "Painter"}) {
        // Waiting for the name matters: the former guest may still hold the place when the loop
        // comes round.
        Await(name, [&] { return Holder("Variant") && Holder("Variant")->genericName == name; });
        AwaitOrderAt("Variant").SetSatisfaction(0);  // which leaves it clean, and out
    }
}

TEST_F(VisitTest, AGuestWhoseNextOrderWasHeldBackShowsItsKeyInTheQueue) {
    things = BEACH;
    Open("ORDER | Baker #b | Tea | Table1\n ORDER | #b | Bun | BEACH(key=Key) | 20");
    Customer& guest = Serve("Tea", "Table1");
    Await("the wait", [&] { return guest.isWaitingForQueuedOrder; });
    // As soon as the row is played she turns from a guest without a wish into one who waits for a
    // place, and her bubble has to show the key that puts it out.
    Await("the row", [&] { return !guest.isWaitingForQueuedOrder; });
    ASSERT_TRUE(guest.GetBubble());
    EXPECT_THAT(guest.GetBubble()->GetSprites(), testing::ElementsAre(At<SpriteRenderer>("Key").sprite));
    Work({"Key"});
    EXPECT_EQ(&AwaitOrderAt("Variant"), &guest);
}

TEST_F(VisitTest, ASimpleServiceIsEnjoyedSittingAndSurvivesItsGuest) {
    // The seat "." is the place itself, which therefore carries the Chair.
    things = R"({"name": "Barber", "from": "Places/Service", "position": [6, -2.4, -2.4], "Chair": {"direction": "W"},
                 "OrderTargetSimple": {"seat": ".", "consumeAnimation": "read"}})";
    Open("SIMPLE_SERVICE | Baker | | Barber");
    Customer& guest = AwaitOrderAt("Barber");
    EXPECT_TRUE(guest.actor->IsSitting());
    Tap("Barber");
    Await("the reading", [&] { return guest.actor->GetCurrentAnimationName() == "read"; });
    guest.InstantLeave();
    // Waits beyond the time the service would have taken. Its end then comes without a guest and
    // must add nothing to the diary, not even "helped".
    StepSeconds(M::BM()->GetValue("serviceConsumeTime", "Barber") + 1);
    EXPECT_EQ(diary, "orders served");
}

}  // namespace
