/*
 * Sends the guest and the followers to their targets inside and runs the consume time alongside
 * the walk. Consume does not wait for anybody to arrive: the countdown alone decides when the
 * guest goes on. The place's own consume effects start from the arrival callback, so they depend
 * on the guest really getting there.
 */
#include "world/places/OrderTargetChangingRoom.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"

template class Registered<OrderTargetChangingRoom>;

void OrderTargetChangingRoom::Describe(Class<OrderTargetChangingRoom>& table) {
    table.Base<OrderTargetOccupiable>();
    table.Field<&OrderTargetChangingRoom::insideTarget>();
    table.Field<&OrderTargetChangingRoom::followersInsideTargets>();
}

// The time runs from the first step on, so a guest with a long way may never get inside.
Routine OrderTargetChangingRoom::Consume(Ref<Customer> guest) {
    guest->HideBubble();
    WalkInside(*guest);
    guest->FollowersWalkTo(followersInsideTargets, consumeAnimation);
    guest->GroupPlayAnimation(consumeAnimation, false);
    co_await CountDown(guest, ConsumeTime(*guest), Clock::NoMinigame);

    const Timeline* const script = M::LM()->currentTimeline;
    // Set before the next action is started, so that whatever that action runs already finds the
    // flag.
    if (stayConsumingOnFinish && script && script->allEventsFinished) stayedConsuming = true;
    guest->PerformNextAction();
}

void OrderTargetChangingRoom::WalkInside(Customer& guest) {
    // The room is held as a Ref because the walk outlasts this call. If it is gone on arrival, the
    // guest just idles.
    const auto arrived = [&guest, room = Ref<OrderTarget>(this)] {
        guest.Idle();
        if (!room) return;
        if (guest.actor && !room->consumeAnimation.empty()) guest.actor->PlayAnimation(room->consumeAnimation);
        room->HandleActionObjects(PlaceAction::Consume);
    };
    guest.WalkTo(insideTarget, arrived, [&guest] { guest.Idle(); });
}
