/*
 * Keeps track of who holds a place, either as `customer` or, from elsewhere, as `virtualCustomer`,
 * and finds places for that guest's followers. Reserving also decides where the guest's bubbles
 * appear.
 */
#include "world/places/CustomerTarget.h"

#include "core/debug/MaterialManager.h"
#include "engine/data/Class.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "world/customers/Customer.h"
#include "world/customers/Follower.h"
#include "world/items/Item.h"
#include "world/paths/FollowerTarget.h"

template class Registered<CustomerTarget>;

void CustomerTarget::Describe(Class<CustomerTarget>& table) {
    table.Base<PathTarget>();
    table.Field<&CustomerTarget::key>();
}

std::vector<FollowerTarget*> CustomerTarget::GetFollowerTargets() const { return object->GetAll<FollowerTarget>(); }

PathTarget& CustomerTarget::PlaceOfFollower(int index) {
    const auto places = GetFollowerTargets();
    if (places.empty()) return *this;
    // With two places, the indexes 0, 1 and 2 give the first, the second and the second again.
    return *places[std::min<size_t>(index, places.size() - 1)];
}

bool CustomerTarget::IsHeldBy(const Customer& guest) const { return customer == &guest || virtualCustomer == &guest; }

// A virtual customer blocks the place just as a present one does.
bool CustomerTarget::IsReserved() const { return customer || virtualCustomer; }

void CustomerTarget::Reserve(Customer& guest) {
    customer = &guest;
    BubbleSpeaker* const voice = guest.GetBubbleSpeaker();
    if (!voice) return;
    const BubbleSpeaker* const own = object->Get<BubbleSpeaker>();
    // Without a speaker here the point goes back to the default, or the guest would keep that of
    // an earlier place.
    voice->bubblePointTransform = own ? own->bubblePointTransform : voice->defaultBubblePointTransform;
}

void CustomerTarget::FollowerInteract(Follower& follower, PathTarget&) { follower.Idle(); }

Color CustomerTarget::DebugMaterial() const { return MaterialManager::WHITE; }
