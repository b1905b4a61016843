/*
 * Sails a seated group out along x, runs the distant boat between two tagged objects, and then
 * queues this boat at the parking. Consume ends there without calling the guest's next action;
 * OrderTargetParking calls it once the boat has moved into a slot. The guest is kept from leaving
 * from the moment somebody sits down until then. Movement and crossing both advance with the main
 * gameplay clock, so they stand still while it does.
 */
#include "world/places/OrderTargetBoat.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/places/Chair.h"
#include "world/places/OrderTargetParking.h"

template class Registered<OrderTargetBoat>;

void OrderTargetBoat::Describe(Class<OrderTargetBoat>& table) {
    table.Base<OrderTargetOccupiable>();
    table.Field<&OrderTargetBoat::speed>();
    table.Field<&OrderTargetBoat::sailingOutDistance>();
    table.Field<&OrderTargetBoat::distantBoat>();
}

void OrderTargetBoat::Seat(PathWalker& walker, const Chair& chair, int) {
    walker.object->SetPosition(chair.object->Position());
    if (customer) customer->AllowToLeave(false);
    if (walker.actor) walker.actor->SetSkeleton(SkeletonType::Boat, chair.direction == Dir::W);
}

// The parking moors the boat, and then lets the guest go on.
Routine OrderTargetBoat::Consume(Ref<Customer> guest) {
    HandleActionObjects(PlaceAction::Consume);
    guest->HideBubble();
    guest->AllowToLeave(false);
    guest->GroupPlayAnimation("row", false);

    const Vec3 quay = object->Position();
    // With the default distance of -7 and speed of 2, this takes about 3.5 seconds of running
    // clock.
    co_await Move(quay + Vec3{sailingOutDistance, 0, 0});
    co_await DistantBoatMove();

    if (auto* parking = Scenes::Find<OrderTargetParking>()) {
        parking->Enqueue(*this);
        guest->AllowSatisfactionDrop(true);
        co_return;
    }
    DebugManager::PromptError(Concat("There is no parking for the boat ", object->name));
    // Without a parking nobody would call the guest on, so the boat returns to where it started
    // and the guest continues from here.
    co_await Move(quay);
    guest->AllowToLeave(true);
    guest->PerformNextAction();
}

Routine OrderTargetBoat::Move(Vec3 target) {
    isMoving = true;
    // Stops once the rest is no longer than one step, so the boat cannot overshoot and swing back.
    // A speed of 0 skips the loop and the boat jumps to the target.
    while (speed > 0 && std::abs(target.x - object->Position().x) > speed * Time::Delta()) {
        const float step = std::copysign(speed * Time::Delta(), target.x - object->Position().x);
        if (Runs(Clock::MainGameplay, customer)) Translate({step, 0, 0});
        co_await NextFrame();
    }
    // Covers the remainder exactly, including any difference in y and z, which the loop ignores.
    Translate(target - object->Position());
    isMoving = false;
}

Routine OrderTargetBoat::DistantBoatMove() {
    const Object* const launcher = Scenes::FindTagged("DistantBoatLauncher");
    const Object* const catcher = Scenes::FindTagged("DistantBoatCatcher");
    if (!launcher || !catcher) {
        DebugManager::PromptError(Concat("Could not find distant boat ", launcher ? "catcher" : "launcher", " object"));
        co_return;
    }
    const Vec3 from = launcher->Position(), to{catcher->Position().x, from.y, from.z};
    // With no distance to cover the time is 0, so the loop is skipped and nothing is divided by
    // it.
    const float crossing = from.x != to.x ? M::BM()->boatAwayTime : 0;

    distantBoatIsMoving = true;
    for (float seconds = 0; seconds < crossing;) {
        // Checked anew on each pass, because the object may disappear between frames.
        if (distantBoat) distantBoat->SetActive(true);
        if (distantBoat) distantBoat->SetPosition(Lerp(from, to, seconds / crossing));
        co_await NextFrame();
        if (Runs(Clock::MainGameplay, nullptr)) seconds += Time::Delta();
    }
    if (distantBoat) distantBoat->SetActive(false);
    distantBoatIsMoving = false;
}

Routine OrderTargetBoat::ProceedToCheckout(Ref<Customer> guest) {
    HandleActionObjects(PlaceAction::Checkout);
    if (cleanable) SetDirty(true);
    if (guest->satisfaction <= 0) co_return guest->PerformAction(CustomerAction::ForcedLeave);

    if (paymentType == PaymentType::AtDesk) guest->FollowersRelease();
    SettleBill(*guest, CustomerAction::ForcedLeave);
}
