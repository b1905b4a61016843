/*
 * Checks what an event does when its handlers change or free things during a raise. Listener
 * gathers what it hears in one text, which shows the order.
 */
#include "engine/base/Event.h"

#include <gtest/gtest.h>

namespace {

struct Listener : Tracked {
    void Hear(int number) { heard += std::to_string(number); }
    void Nod() { heard += "."; }

    std::string heard;
};

}  // namespace

TEST(EventTest, ARaiseCallsASnapshotInOrder) {
    Event<int> event;
    Listener listener;
    event.Subscribe(&listener, [&](int number) {
        // This handler clears the event it is called from, so the raise must work on a copy. The
        // inner raise reaches Nod alone, then the outer one goes on to Hear, which gives ".1".
        event.Clear();
        event.Subscribe(&listener, &Listener::Nod);
        event.Raise(number + 1);
    });
    event.Subscribe(&listener, &Listener::Hear);
    event.Raise(1);
    event.Raise(2);
    EXPECT_EQ(listener.heard, ".1.");
}

TEST(EventTest, UnsubscribingEndsOnlyTheLastOfThatSubscriberAndMethod) {
    Event<int> event;
    Listener one, other;
    event.Subscribe(&one, &Listener::Hear);
    event.Subscribe(&one, &Listener::Nod);
    event.Subscribe(&one, &Listener::Hear);
    event.Subscribe(&other, &Listener::Hear);
    // Had the first Hear gone instead of the last, the text would be ".7".
    event.Unsubscribe(&one, &Listener::Hear);
    event.Unsubscribe(&other, &Listener::Nod);
    event.Raise(7);
    EXPECT_EQ(one.heard, "7.");
    EXPECT_EQ(other.heard, "7");
}

TEST(EventTest, AHandlerMayFreeALaterSubscriberAndTheEventItself) {
    auto event = std::make_unique<Event<int>>();
    auto doomed = std::make_unique<Listener>();
    Listener last;
    event->Subscribe(&last, [&] {
        // doomed is next in the raise but gone by then, so it is skipped; last is still called
        // although the event is freed.
        doomed.reset();
        event.reset();
    });
    event->Subscribe(doomed.get(), &Listener::Hear);
    event->Subscribe(&last, &Listener::Hear);
    event->Raise(3);
    EXPECT_EQ(last.heard, "3");
}

TEST(EventTest, AOneShotActionMayAskForTheNextRaise) {
    Event<> event;
    Listener listener;
    // The event is emptied before the calls, so Nod, subscribed during the first raise, is there
    // for the second and gone in the third.
    event.Subscribe(&listener, [&] { event.Subscribe(&listener, &Listener::Nod); });
    for (int i = 0; i < 3; ++i) event.RaiseAndClear();
    EXPECT_EQ(listener.heard, ".");
}
