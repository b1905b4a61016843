/*
 * Turns a script row into a guest with a list of orders, or into the signal that lets a guest from
 * an earlier row take up the next one. The constructor draws the names and gathers the wishes,
 * including those of later rows that carry the same id. Play then picks the place, admits the
 * guest, adds companions and orders, and sends the guest off. The row finishes at once, while the
 * guest keeps a share in it and may still ask it about renewal. A factory row plays itself again
 * from OnUpdate when its guest has gone.
 */
#include "level/timeline/rows/TimelineEventORDER.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "engine/base/Time.h"
#include "engine/skeletons/Skeleton.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/rows/Stage.h"
#include "presentation/bubbles/Bubble.h"
#include "world/actors/Actor.h"
#include "world/customers/Follower.h"
#include "world/customers/StoryCustomer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTargetOccupiable.h"

namespace {

constexpr int ENDLESS_SUCCESSES = 99'999;

std::string DrawGuest(const std::string& name) {
    const std::string drawn = M::LM()->GetCustomerName(name);
    return drawn.empty() ? name : drawn;
}

// Nobody is called away from their work, or from the group that they have come with: a second one comes in.
bool IsFree(const Object& actor) { return !actor.Get<Customer>() && !actor.Get<Follower>() && !actor.Get<Operative>(); }

void SendAway(Timeline* timeline, const std::string& name) {
    const Object* const waiting = Stage::Spawned(name);
    if (waiting && IsFree(*waiting)) Stage::Despawn(timeline, name);
}

}  // namespace

TimelineEventORDER::TimelineEventORDER(Timeline& timeline, Row cells, std::string id)
    : TimelineEvent(timeline, std::move(cells)), customerTimelineId(std::move(id)) {
    const std::string given = row.Actor().substr(row.Actor().starts_with('@') ? 1 : 0);
    _actor = DrawGuest(given);
    for (size_t i = 1; i < row.actors.size(); ++i) _followers.push_back(DrawGuest(row.actors[i]));
    if (customerTimelineId.empty() && !Stage::IsActorPrefab(_actor))
        Error(_actor.empty() ? "ORDER bad actor name for action" : "ORDER bad actor defined for group " + given,
              _actor);

    AddWishes(row, sourceRow, false);
    if (!customerTimelineId.empty() && !IsQueuedOrder()) ExtendByQueuedOrders(timeline.Sheet());

    const C::TimelineParams& params = _wishes.front().place;
    _renewable = params.contains(C::RENEWABLE_ID);
    _factory = params.contains(C::FACTORY_ID);
    _ignoreHint = params.contains(C::HINT_MANAGER_IGNORE);
    if (_renewable || _factory)
        _successLimit =
            ParseInt(Stage::Param(params, _factory ? C::FACTORY_ID : C::RENEWABLE_ID)).value_or(ENDLESS_SUCCESSES);
    // OnUpdate counts this down only while the row has no guest, so the first delay begins when
    // the guest has gone.
    _factoryTimer = M::BM()->simpleServiceRenewDelay;
}

// "Tea & Bun Bun" at "TABLE & CASH" are two. One without a place of its own is taken where the one before it was.
void TimelineEventORDER::AddWishes(const Row& cells, int rowIndex, bool isQueued) {
    const std::string separator = ToText(C::ORDER_SEQUENCE_SEPARATOR);
    const auto places = Split(Join(cells.places, ""), C::ORDER_SEQUENCE_SEPARATOR);
    std::vector<Items> orders(1);
    for (const std::string& word : cells.args) {
        if (word == separator) {
            orders.emplace_back();
        } else {
            orders.back().push_back(word);
        }
    }

    // The wishes stay sorted by row, which EnqueueOrder relies on for its binary search. With
    // wishes of rows 4 and 9, one of row 7 goes between them, and another of row 4 goes after the
    // first.
    auto next = std::ranges::upper_bound(_wishes, rowIndex, {}, &Wish::row);
    for (size_t i = 0; i < orders.size(); ++i) {
        const std::string place = i < places.size() ? places[i] : "";
        // The place is copied, as the insertion may move the wishes that it came from. The first
        // order of all has nothing before it and gets what an empty place parses to.
        const auto params =
            place.empty() && next != _wishes.begin() ? (next - 1)->place : C::GetTimelineParams(place, "place");
        // Only the first order of a queued row waits for that row; those after a separator follow
        // without waiting. The iterator is taken anew because the insertion invalidates the old
        // one.
        next = _wishes.insert(next, {orders[i], params, rowIndex, isQueued && i == 0}) + 1;
    }
}

void TimelineEventORDER::ExtendByQueuedOrders(const TimelineSheet& sheet) {
    for (int i = sourceRow + 1; i < std::ssize(sheet.data); ++i) {
        const Row& later = sheet.data[i];
        if (later.actors == std::vector{customerTimelineId} && TimelineSheet::AnyEventConditionMet(later.conditions))
            AddWishes(later, i, true);
    }
}

void TimelineEventORDER::Extend(const Row& more, int rowIndex) {
    // A queued row passes the addition on to the row that brings the guest in, since BringCustomer
    // makes the orders from that row's wishes.
    TimelineEventORDER* const guestRow = IsQueuedOrder() ? GuestRow() : this;
    if (guestRow && ConditionToPlay() && TimelineSheet::AnyEventConditionMet(more.conditions))
        guestRow->AddWishes(more, rowIndex, false);
}

// Of a queued row: the one that brings its guest in.
TimelineEventORDER* TimelineEventORDER::GuestRow() const {
    TimelineEventORDER* found = nullptr;
    // The search goes on after a match, so of several rows above with this id the last in the list
    // wins.
    for (const auto& event : _timeline->AllEvents()) {
        auto* const order = dynamic_cast<TimelineEventORDER*>(event.get());
        if (!order || order->sourceRow >= sourceRow || order->customerTimelineId != customerTimelineId) continue;
        if (!order->IsQueuedOrder() && order->ConditionToPlay()) found = order;
    }
    return found;
}

bool TimelineEventORDER::ScriptGoesOn() const { return !_released && _timeline && !_timeline->allEventsFinished; }
bool TimelineEventORDER::Renewable() const { return _renewable && ScriptGoesOn(); }
bool TimelineEventORDER::IsFactory() const { return _factory && ScriptGoesOn(); }

void TimelineEventORDER::Success() {
    ++_successCount;
    // With a limit of 3 the row stays renewable after the first and second success and stops at
    // the third. Once off it stays off, even if the limit is raised afterwards.
    _renewable = _renewable && _successCount < _successLimit;
}

TimelineEventORDER::Items TimelineEventORDER::GetOrderFromSequence() const {
    // The last wish repeats once the others are used up: with two wishes, the counts 0, 1 and 2
    // give the first, the second and the second again.
    return _wishes[std::min<size_t>(_successCount, _wishes.size() - 1)].items;
}

void TimelineEventORDER::SetCustomerKey(std::string_view keyName) {
    if (keyName.empty() || !_customer) return;
    const Object* const object = Stage::Find(keyName);
    if (Item* const key = object ? object->Get<Item>() : nullptr) {
        _customer->key = key;
    } else {
        DebugManager::PromptWarning(
            Concat("Could not set key: ", keyName,
                   object ? ". The object is not an Item." : ". The object is not in the scene."));
    }
}

void TimelineEventORDER::RemoveCustomerFromActiveList() {
    if (Timeline* const current = M::LM()->currentTimeline) current->RemoveActiveCustomer(_customer);
}

void TimelineEventORDER::Play() {
    TimelineEvent::Play();
    _hasPlayed = true;
    IsQueuedOrder() ? EnqueueOrder() : BringCustomer();
    Finish();
}

void TimelineEventORDER::EnqueueOrder() {
    const TimelineEventORDER* const guestRow = GuestRow();
    if (!guestRow) return Error("No ORDER row before this one brings in the guest", customerTimelineId);
    const auto& wishes = guestRow->_wishes;
    // The number of wishes written before this row, which is the index of its first order. With
    // wishes of rows 4, 4 and 7, row 7 yields 2.
    _timeline->customerQueuedOrderPlayed[customerTimelineId] =
        std::ranges::lower_bound(wishes, sourceRow, {}, &Wish::row) - wishes.begin();
    _timeline->onQueuedEventPlayed.Raise();
}

void TimelineEventORDER::BringCustomer() {
    _customer = StoryCharacter();
    if (!_customer && !SpawnCustomer()) return;
    if (_customer->orderEvent && _customer->order && !_customer->order->complete) {
        DebugManager::PromptWarning("Level design issue: customer: " + _customer->object->name +
                                    " got new Order event before previous one was finished");
    }

    // The key comes first, as the choice of a place compares it. The place must be known before
    // the guest is admitted, because the entrance may depend on it, and the steps after
    // AdmitCustomer count on a place being there.
    SetCustomerKey(Stage::Param(FirstPlace(), C::KEY_ID));
    _orderTarget = GetOrderTarget(FirstPlace().at("place"), GroupSize());
    if (!AdmitCustomer()) return;
    const bool isFirstOfPremium = !C::IF_ENABLE_FREE_TO_PLAY && M::OM()->orderCount == 0;
    _customer->thinkingTime = isFirstOfPremium ? M::BM()->firstCustomerThinkTime : M::BM()->GetThinkingTime(_actor);
    _customer->satisfactionDropSpeed = M::BM()->GetSatisfactionDropSpeed(_customer->genericName);

    SpawnFollowers();
    _customer->Init(GetInitialSatisfaction());
    GiveOrders();
    _customer->GoToOrderPoint(_orderTarget, true);
}

Customer* TimelineEventORDER::StoryCharacter() const {
    const Object* const present = Stage::Spawned(_actor);
    return present ? present->Get<StoryCustomer>() : nullptr;
}

bool TimelineEventORDER::SpawnCustomer() {
    Object* const present = Stage::Spawned(_actor);
    // An actor who stands free on the stage becomes the guest; a busy one is left alone and a copy
    // is made.
    const bool isWaiting = present && IsFree(*present);
    Object* const object = isWaiting ? present : Stage::CopyActorPrefab(*this, _actor);
    if (!object) return false;
    if (!isWaiting) C::CustomizeName(*object, _actor);
    if (Object* const parent = M::LM()->customersParent) object->SetParentKeepingWorld(parent);
    Actor* const actor = object->Get<Actor>();
    if (actor) actor->Init("", _actor);
    const bool isKnown = isWaiting || !customerTimelineId.empty();
    if (actor && !isKnown) DressApart(*actor);
    // Listed after dressing, so that the newcomer's own skin is not counted among those worn.
    _timeline->spawnedCustomers.push_back(object);

    _customer = Stage::Recast<Customer>(*object);
    _customer->SetTimelineId(customerTimelineId);
    _customer->genericName = _actor;
    return true;
}

// Nobody wants to meet their twin: a newcomer takes what the fewest of the same rig wear.
void TimelineEventORDER::DressApart(Actor& newcomer) const {
    const Asset<Rig> rig = newcomer.GetSkeletonDataAsset(SkeletonType::Default);
    if (!rig || !newcomer.skeletonAnimation) return;
    std::vector<int> worn(rig->skins.size());
    for (const Object* guest : _timeline->spawnedCustomers) {
        const Actor* const actor = guest ? guest->Get<Actor>() : nullptr;
        if (actor && actor->skeletonAnimation && actor->GetSkeletonDataAsset(SkeletonType::Default) == rig)
            ++worn[std::max(rig->FindSkin(actor->skeletonAnimation->GetSkin()), 0)];
    }
    const size_t first = _timeline->spawnedCustomers.size() % worn.size();  // so that regulars differ, too
    // Ties go to the first skin from a shifting start. For skins worn 2, 0, 1 and 0 times, 7
    // listed guests give a start of 3 and skin 3, and 5 give a start of 1 and skin 1. The rotation
    // moves the counts, so the start is added back to find the name.
    std::ranges::rotate(worn, worn.begin() + first);
    const size_t rarest = std::ranges::min_element(worn) - worn.begin();
    newcomer.SetSkin(rig->skins[(first + rarest) % worn.size()].name);
}

// Who stands on no walkway yet comes in by the door of their place.
bool TimelineEventORDER::AdmitCustomer() {
    const bool needsDoor = !_customer->GetNextNode();
    if (!_orderTarget || (needsDoor && !SpawnPlace())) {
        Error(_orderTarget ? "The level has no place at which guests come in" : "Target is null.",
              FirstPlace().at("place"));
        // A story character stays on the stage without a place; anybody else was made or taken for
        // this row and leaves.
        if (!StoryCharacter()) _customer->Despawn();
        _customer = nullptr;
        _hasPlayed = false;  // a factory would only fail again
        return false;
    }
    if (needsDoor) _customer->PlaceOn(SpawnPlace()->node);
    _timeline->TryAddActiveCustomer(_customer);
    _customer->orderEvent = std::static_pointer_cast<TimelineEventORDER>(shared_from_this());
    _customer->ignoreHint = _ignoreHint;
    return true;
}

CustomerTarget* TimelineEventORDER::SpawnPlace() const {
    return _orderTarget && _orderTarget->spawnPoint ? _orderTarget->spawnPoint : M::LM()->globalSpawn;
}

void TimelineEventORDER::SpawnFollowers() {
    for (int i = 0; i < std::ssize(_followers); ++i) {
        const std::string& name = _followers[i];
        const Actor* const present = Stage::FindOfName<Actor>(name);
        const bool isFree = present && IsFree(*present->object);
        Object* const object = isFree ? present->object : Stage::CopyActorPrefab(*this, name);
        if (!object) continue;
        if (!isFree) C::CustomizeName(*object, name);
        if (Object* const parent = M::LM()->customersParent) object->SetParentKeepingWorld(parent);

        auto* const follower = Stage::Recast<Follower>(*object);
        // The index counts companions who could not be made, too, so the others keep the spots of
        // their position in the row.
        if (!follower->Current() && SpawnPlace()) follower->PlaceOn(SpawnPlace()->PlaceOfFollower(i).node);
        follower->customer = _customer;
        Needed(object->Get<Actor>()).Init("", name);
        if (!isFree) DressApart(Needed(object->Get<Actor>()));
        _timeline->spawnedCustomers.push_back(object);
        _customer->followers.push_back(follower);
    }
}

float TimelineEventORDER::GetInitialSatisfaction() const {
    return _orderTarget->object->Get<OrderTargetOccupiable>() ? M::BM()->satisfactionTable : M::BM()->satisfactionCash;
}

void TimelineEventORDER::GiveOrders() {
    _customer->queuedOrdersIndexes.clear();
    AddOrders();
    _customer->currentOrderIndex = 0;
    _customer->order = _customer->orders.front();
    _customer->GetConsumeAnimations();
}

void TimelineEventORDER::AddOrders() {
    for (const Wish& wish : _wishes) {
        const auto order = Order::Create();
        order->customer = _customer;
        order->orderTargetCategory = wish.place.at("place");
        order->orderKeyName = Stage::Param(wish.place, C::KEY_ID);
        order->bubbleType =
            Bubble::GetBubbleTypeFromString(Stage::Param(wish.place, C::ORDER_BUBBLE_TYPE_ID), BubbleType::Hearts);
        order->Populate(wish.items);
        ReadDialogOption(wish.place);
        // Read before the order is added, so it is the index that the order is about to get: with
        // two orders present, 2.
        if (wish.isQueued) _customer->queuedOrdersIndexes.push_back(std::ssize(_customer->orders));
        _customer->orders.push_back(order);
    }
}

void TimelineEventORDER::PlayFromQueue(Customer& guest) {
    _customer = &guest;
    AddOrders();
    guest.PerformAction(CustomerAction::ProceedToCheckout);
    ForceFinish();
}

void TimelineEventORDER::ReadDialogOption(const C::TimelineParams& params) {
    if (!params.contains(C::DIALOG_ID)) return;
    const auto index = ParseInt(Stage::Param(params, C::DIALOG_ID));
    _customer->dialogueOptionIndex = index.value_or(_customer->dialogueOptionIndex);
    // A number picks the option; a parameter without one turns automatic dialogue on. Once on it
    // stays on here, also when a later order names a number.
    _customer->useAutoDialog = _customer->useAutoDialog || !index;
}

void TimelineEventORDER::OnUpdate() {
    if (!IsFactory() || !_hasPlayed || _customer || !ConditionToPlay()) return;
    _factoryTimer -= Time::Delta();
    if (_factoryTimer >= 0 || _successCount >= _successLimit) return;
    _factoryTimer = M::BM()->simpleServiceRenewDelay;
    Play();
}

// The row is finished as soon as the guest has been sent off, so from then on the guest is what
// keeps it skipable.
bool TimelineEventORDER::Skipable() const { return _customer || !finished; }

// A skipped guest has come and gone, also one who was waiting on the stage.
void TimelineEventORDER::Skip() {
    if (IsQueuedOrder()) {
        EnqueueOrder();
    } else if (!StoryCharacter() && _customer) {
        _customer->InstantLeave();
    } else if (!StoryCharacter()) {
        // No guest has come in through this row, so whoever of the party waits on the stage is
        // removed; SendAway spares those who are busy.
        for (const std::string& name : _followers) SendAway(_timeline, name);
        SendAway(_timeline, _actor);
    }
    TimelineEvent::Skip();
}

void TimelineEventSIMPLESERVICE::BringCustomer() {
    const C::TimelineParams& params = FirstPlace();
    _customer = StoryCharacter();
    if (_customer && _customer->order && !_customer->order->complete)
        Error("Running another Order while previous will fail", _customer->object->name);

    const std::string next = Stage::Param(params, C::TARGET_ID);
    // Both places are chosen before a newcomer is made, so the choice then knows only the size of
    // the party and neither guest nor key.
    afterServiceOrderTarget = next.empty() ? nullptr : GetOrderTarget(next, GroupSize());
    _orderTarget = GetOrderTarget(params.at("place"), GroupSize());
    if (!_customer && !SpawnCustomer()) return;
    if (!AdmitCustomer()) return;

    SetCustomerKey(Stage::Param(params, C::KEY_ID));
    _customer->Init(GetInitialSatisfaction());
    ReadDialogOption(params);
    _customer->satisfactionDropSpeed = M::BM()->GetValue("simpleServiceDropSpeed", _orderTarget->object->name);
    _customer->thinkingTime = M::BM()->GetValue("simpleServiceThinkTime", *_orderTarget->object);

    // The whole argument list becomes a single order, and a previous one is replaced even if it
    // was incomplete.
    _customer->order = Order::Create();
    _customer->order->customer = _customer;
    _customer->order->Populate(row.args);
    _customer->GoToOrderPoint(_orderTarget, true);
}
