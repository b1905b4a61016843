/*
 * Turns the events of a guest's visit into a line of words that tests can compare, and adds the
 * usual moves of a visit on top of the yard. Open loads the level, empties the diary and
 * subscribes the first time it runs; from then on Note appends a word for each event. Serve,
 * PayAtTheTill and AwaitEverybodyGone move the level on until the guest is ready for them, so a
 * test calls them in the order of the visit.
 */
#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "presentation/bubbles/Bubble.h"
#include "support/PlaceTest.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/customers/Follower.h"
#include "world/orders/Order.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTarget.h"

// The yard, with a diary of what happens to its guests.
class GuestTest : public PlaceTest {
protected:
    void Open(std::string_view rows) {
        PlaceTest::Open(rows);
        // Drops the last level's entries, and also what a later Open itself may have noted while
        // loading.
        diary.clear();
        // The subscriptions outlast a level. Subscribing again at a second Open would write every
        // word twice.
        if (std::exchange(_listens, true)) return;
        EventManager& events = *M::EM();
        events.CustomerOrder.Subscribe(&listener, [this] { Note("orders"); });
        events.OrderComplete.Subscribe(&listener,
                                       [this](Order*, bool served) { Note(served ? "served" : "unserved"); });
        events.CustomerConsume.Subscribe(&listener, [this] { Note("consumes"); });
        events.CustomerCheckout.Subscribe(&listener, [this] { Note("checkout"); });
        events.CustomerPaid.Subscribe(&listener, [this] { Note("pays"); });
        events.CustomerTimeout.Subscribe(&listener, [this] { Note("timeout"); });
        events.AnimationMissing.Subscribe(&listener, [this](Actor*, std::string name) { Note("lacks:" + name); });
        events.SimpleServiceComplete.Subscribe(
            &listener, [this](Customer*, OrderTargetSimple*, bool served) { Note(served ? "helped" : "unhelped"); });
    }

    static OrderTarget& Place(std::string_view name) { return Part<OrderTarget>(name); }
    static Customer* Holder(std::string_view place) { return Part<CustomerTarget>(place).customer; }

    // With the guest's order in hand.
    Customer& Serve(std::string_view item, std::string_view place) {
        Customer& guest = AwaitOrderAt(place);
        Work({item, place});
        return guest;
    }

    void PayAtTheTill() {
        // Waiting first matters: a visit to the till before the guest stands there would settle
        // nothing.
        AwaitPayer();
        Work({"Till"});
    }

    // And nobody has kept a place.
    void AwaitEverybodyGone() {
        Await("everybody's leaving", [] { return !Scenes::Find<Customer>() && !Scenes::Find<Follower>(); });
        // A reservation left behind would keep the place shut to later guests, so a clean end is
        // checked along with each empty yard.
        for (const CustomerTarget* place : Scenes::FindAll<CustomerTarget>())
            EXPECT_FALSE(place->IsReserved()) << place->Path();
    }

    std::string diary;  // "orders served consumes"

private:
    // A space goes before each word but the first, so expected strings need none at either end.
    void Note(std::string_view what) { diary += Concat(diary.empty() ? "" : " ", what); }

    bool _listens = false;
};
