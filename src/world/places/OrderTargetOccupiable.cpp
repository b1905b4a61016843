/*
 * Seats a guest and its followers on chairs and keeps the place reserved while any of them is an
 * occupant. SettleIn and FollowerInteract both end in SitDown, which picks the chair, lets the
 * virtual Seat position the walker, and records both in occupants and occupiedChairs. Think waits
 * for the whole group before it starts, and Consume shows dishes on the occupied chairs for as
 * long as the meal lasts. The two lists are matched by length, not pair by pair.
 */
#include "world/places/OrderTargetOccupiable.h"

#include "core/C.Lists.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/customers/Follower.h"
#include "world/paths/FollowerTarget.h"
#include "world/places/Chair.h"
#include "world/places/OrderTargetTable.h"

template class Registered<OrderTargetOccupiable>;
// OrderTargetTable adds nothing to its base and has no Describe of its own, so it is registered
// along with it.
template class Registered<OrderTargetTable>;

namespace {

// Depths: the group sits just in front of the place's own picture, and no two at the same depth.
constexpr float IN_FRONT_OF_PLACE = .005f, BETWEEN_CHAIRS = .001f;

}  // namespace

void OrderTargetOccupiable::Describe(Class<OrderTargetOccupiable>& table) {
    table.Base<OrderTarget>();
    table.Field<&OrderTargetOccupiable::chairs>();
    table.Field<&OrderTargetOccupiable::useSitSkeleton>();
}

void OrderTargetOccupiable::Init() {
    OrderTarget::Init();
    // SitDown dereferences the chair it picks without a check, so empty entries have to go first.
    std::erase(chairs, nullptr);
    occupants.clear();
    occupiedChairs.clear();
    DisplayConsumeEffects(false);
}

bool OrderTargetOccupiable::IsReserved() const {
    // An entry that has become null does not count, so a walker that is gone does not block the
    // place.
    return OrderTarget::IsReserved() || std::ranges::any_of(occupants, &Ref<PathWalker>::Get);
}

void OrderTargetOccupiable::SettleIn(Customer& guest) { SitDown(0, guest); }

void OrderTargetOccupiable::FollowerInteract(Follower& follower, PathTarget& followerTarget) {
    const auto spots = GetFollowerTargets();
    const auto own = std::ranges::find(spots, &followerTarget);
    // Chair 0 is the guest's, so the follower target at index 2 leads to chair 3. A target that is
    // not in the list leads to chair 1.
    SitDown(own != spots.end() ? static_cast<int>(own - spots.begin()) + 1 : 1, follower);
}

void OrderTargetOccupiable::SitDown(int chairIndex, PathWalker& walker) {
    if (chairs.empty()) return walker.Idle();
    Chair& chair = *chairs[std::min<size_t>(chairIndex, chairs.size() - 1)];
    Seat(walker, chair, chairIndex);
    if (walker.actor) walker.actor->PlayAnimation(Actor::REST_ANIMATION);
    // Sitting down again moves and animates the walker, but must not enter it a second time.
    if (IsOccupant(&walker)) return;

    // Drops occupants that are gone and shortens the chairs to the same count, from the end.
    if (std::erase(occupants, nullptr) > 0) occupiedChairs.resize(occupants.size());
    occupants.push_back(&walker);
    occupiedChairs.push_back(&chair);
}

void OrderTargetOccupiable::Seat(PathWalker& walker, const Chair& chair, int chairIndex) {
    const Vec3 seat = chair.object->Position();
    // The index is the one asked for, not the one cut to the number of chairs, so followers who
    // share the last chair still differ in depth.
    const float apart = BETWEEN_CHAIRS * static_cast<float>(chairIndex);
    const float front = (chair.ownDepth ? seat.z : object->Position().z) - IN_FRONT_OF_PLACE;
    // With the place at z 1, chair 0 sits at .995 and chair 2 at .997. Without the sit skeleton
    // the chair's own z counts, and higher indices come further forward.
    walker.object->SetPosition({seat.XY(), useSitSkeleton ? front + apart : seat.z - apart});
    if (!walker.actor) return;

    if (!useSitSkeleton) return walker.actor->SetSkeleton(Actor::DirectionToSkeletonType(chair.direction));
    walker.actor->EnableSitLegs(seat);
    walker.actor->SetSkeleton(SkeletonType::Sit, chair.direction == Dir::W);
}

bool OrderTargetOccupiable::IsOccupant(const PathWalker* walker) const { return C::ListContains(occupants, walker); }

bool OrderTargetOccupiable::IsSeated(const Customer& guest) const {
    // A follower that is gone or has no target left counts as settled; otherwise Think would wait
    // for it forever.
    const auto sits = [&](const Follower* one) { return !one || IsOccupant(one) || !one->GetCurrentTarget(); };
    return chairs.empty() || std::ranges::all_of(guest.followers, sits);
}

// The chair that is given back is the one that was taken last, whoever stands up.
void OrderTargetOccupiable::StandUp(PathWalker& walker) {
    // A chair is given back only if the walker was an occupant, so a second call does not take
    // away somebody else's.
    if (std::erase(occupants, &walker) > 0 && !occupiedChairs.empty()) occupiedChairs.pop_back();
    OrderTarget::StandUp(walker);
}

void OrderTargetOccupiable::VirtualStandUp(PathWalker& walker) { std::erase(occupants, &walker); }

void OrderTargetOccupiable::GetUpToPay(Customer& guest) {
    HandleActionObjects(PlaceAction::Checkout);
    PlayOnGroup(guest, afterConsumeAnimation);
    // This call is for the guest alone; followers still among the occupants keep the place
    // reserved.
    StandUp(guest);
}

void OrderTargetOccupiable::DisplayConsumeEffects(bool show) {
    // Hiding goes over all chairs, so it also clears the dish of somebody who has already stood
    // up.
    for (const Chair* chair : show ? occupiedChairs : chairs)
        if (chair && chair->dishRenderer) chair->dishRenderer->SetEnabled(show);
}

Routine OrderTargetOccupiable::Think(Ref<Customer> guest) {
    HandleActionObjects(PlaceAction::Think);
    while (!IsSeated(*guest)) co_await NextFrame();
    PlayOnGroup(*guest, thinkAnimation);
    if (!terminal) ShowThoughts(*guest);
    co_await ThinkItOver(guest);
}

Routine OrderTargetOccupiable::Consume(Ref<Customer> guest) {
    HandleActionObjects(PlaceAction::Consume);
    DisplayConsumeEffects(true);
    M::EM()->OnCustomerConsume(guest.Get());
    guest->HideBubble();
    guest->GroupConsume(consumeAnimation);

    co_await Seconds(ConsumeTime(*guest));
    co_await Linger(guest, Clock::NoMinigame);
    DisplayConsumeEffects(false);
    guest->PerformNextAction();
}
