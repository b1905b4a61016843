/*
 * Moves and animates a guest and its followers as one party, and passes bubble calls on to the
 * speaker on the guest's object. Group animations reach only the members who stand, while hurrying
 * covers those who walk as well. For eating, the animations are first gathered from the order's
 * items into two queues, and are then handed out one at a time. Slots in the follower list may be
 * null, so each loop over it checks first.
 */
#include "world/customers/Customer.h"

#include "core/C.Constants.h"
#include "engine/base/Strings.h"
#include "engine/scene/Object.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "world/actors/Actor.h"
#include "world/customers/Follower.h"
#include "world/orders/Order.h"
#include "world/paths/Movement.h"
#include "world/places/OrderTarget.h"

namespace {

constexpr const char* MOOD_SUFFIXES[] = {"_happy", "", "_annoyed", "_angry"};  // by `CustomerMood`

// "order_angry(skl=e)" becomes "order_happy(skl=e)".
std::string InMood(std::string_view animation, CustomerMood mood) {
    // Without a parenthesis find() gives npos, which min() turns into the full length, so the last
    // part is empty and substr() does not throw.
    const size_t parameters = std::min(animation.find('('), animation.size());
    // The base name ends at the first underscore or parenthesis, so it cannot hold an underscore
    // itself: "eat" when angry gives "eat_angry", and "eat_angry" when neutral gives "eat".
    return Concat(animation.substr(0, animation.find_first_of("_(")), MOOD_SUFFIXES[static_cast<int>(mood)],
                  animation.substr(parameters));
}

const char* ConsumeAnimationOf(ItemType type) {
    if (type == ItemType::Drink) return C::ANIMATION_DRINK;
    return type == ItemType::Text ? C::ANIMATION_READ : C::ANIMATION_EAT;
}

// The queue must not be empty; NextConsumeAnimation checks that before either call.
std::string TakeFirst(std::deque<std::string>& queue) {
    std::string first = std::move(queue.front());
    queue.pop_front();
    return first;
}

}  // namespace

std::vector<PathWalker*> Customer::Group() {
    std::vector<PathWalker*> members{this};
    for (Follower* follower : followers)
        if (follower) members.push_back(follower);
    return members;
}

void Customer::Hurry(bool hurries) {
    for (const PathWalker* member : Group())
        if (member->movement) member->movement->hurries = hurries;
}

// Without those who are walking: their feet have to keep pace.
std::vector<Actor*> Customer::StandingActors() const {
    std::vector<Actor*> actors{actor};
    for (const Follower* follower : followers)
        if (follower) actors.push_back(follower->actor);
    // Drops missing actors too, the guest's own among them, so callers can use the pointers
    // unchecked.
    std::erase_if(actors, [](const Actor* member) { return !member || member->IsWalking(); });
    return actors;
}

void Customer::GroupPlayAnimation(std::string_view animationName, bool hardcodedMood) {
    // While the guest itself walks nobody changes animation, not even followers who already stand.
    if (animationName.empty() || (actor && actor->IsWalking())) return;
    const std::string animation = hardcodedMood ? std::string(animationName) : InMood(animationName, mood);
    for (Actor* member : StandingActors()) member->PlayAnimation(animation);
}

// Rebuilds both queues from the items still left, so it has to run again whenever the order
// changes or is renewed. Items that name their own animation go into the priority queue, the
// others are sorted by type.
void Customer::GetConsumeAnimations() {
    _consumeAnimations.clear();
    _priorityConsumeAnimations.clear();
    if (!order) return _consumeAnimations.push_back(C::ANIMATION_EAT);
    for (const Item* item : order->itemsLeft) {
        if (!item) continue;
        if (item->consumeAnimation.empty()) {
            _consumeAnimations.push_back(ConsumeAnimationOf(item->type));
        } else {
            _priorityConsumeAnimations.push_back(item->consumeAnimation);
        }
    }
}

// An item's own animation wins, then the one that the place asks for, then one by item type. The
// place's animation uses up nothing. If only a drink is queued and the place names none, the first
// member drinks and the second falls back on eating.
std::string Customer::NextConsumeAnimation(std::string_view fromOrderTarget) {
    if (!_priorityConsumeAnimations.empty()) return TakeFirst(_priorityConsumeAnimations);
    if (!fromOrderTarget.empty()) return std::string(fromOrderTarget);
    return _consumeAnimations.empty() ? C::ANIMATION_EAT : TakeFirst(_consumeAnimations);
}

void Customer::GroupConsume(std::string_view consumeAnimation) {
    for (Actor* member : StandingActors()) member->PlayAnimation(NextConsumeAnimation(consumeAnimation));
}

void Customer::FollowTo(CustomerTarget& place) {
    // One follower who still belongs to another order target is enough to release all of them, so
    // the old place is given up before new spots are handed out.
    const auto isElsewhere = [&](const Follower* one) { return one && one->orderTarget && one->orderTarget != &place; };
    if (std::ranges::any_of(followers, isElsewhere)) FollowersRelease();

    for (int i = 0; i < std::ssize(followers); ++i) {
        Follower* const follower = followers[i];
        if (!follower) continue;
        const Ref<PathTarget> spot = &place.PlaceOfFollower(i);
        // The place and the spot are held as Refs and tested on arrival, as either may be gone by
        // then; the follower then just idles.
        const auto arrived = [follower, spot, place = Ref<CustomerTarget>(&place)] {
            if (!place || !spot) return follower->Idle();
            follower->orderTarget = place.As<OrderTarget>();
            place->FollowerInteract(*follower, *spot);
        };
        follower->WalkOrAppearAt(spot, arrived, walkAnimationToNextOrder);
    }
}

void Customer::FollowersWalkTo(const std::vector<Ref<PathTarget>>& targets, std::string onSuccessAnimationName) {
    if (targets.empty()) return;
    for (size_t i = 0; i < followers.size(); ++i) {
        Follower* const follower = followers[i];
        if (!follower) continue;
        const auto arrived = [follower, onSuccessAnimationName] {
            follower->Idle();
            if (follower->actor && !onSuccessAnimationName.empty())
                follower->actor->PlayAnimation(onSuccessAnimationName);
        };
        // Followers beyond the last target share it: with two targets, the second, third and
        // fourth followers all go to the second one.
        follower->WalkTo(targets[std::min(i, targets.size() - 1)], arrived, [follower] { follower->Idle(); });
    }
}

void Customer::FollowersRelease() {
    OrderTarget* left = nullptr;
    for (Follower* follower : followers) {
        if (!follower || !follower->orderTarget) continue;
        left = std::exchange(follower->orderTarget, nullptr);
        left->StandUp(*follower);
    }
    // The queue is called once for the whole group, after everybody has stood up, and not at all
    // for a place that stays occupied.
    if (left && !left->stayOccupied) left->CallCustomerFromQueue();
}

BubbleSpeaker* Customer::GetBubbleSpeaker() const { return object->Get<BubbleSpeaker>(); }

Bubble* Customer::GetBubble() const {
    const BubbleSpeaker* const speaker = GetBubbleSpeaker();
    return speaker ? speaker->bubble.Get() : nullptr;
}

void Customer::ShowBubble(BubbleContent content, BubbleType type, TipType tip) const {
    if (BubbleSpeaker* speaker = GetBubbleSpeaker()) speaker->ShowBubble(std::move(content), type, tip);
}

void Customer::HideBubble() const {
    if (BubbleSpeaker* speaker = GetBubbleSpeaker()) speaker->HideCurrentBubble();
}
