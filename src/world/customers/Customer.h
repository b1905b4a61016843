#pragma once

#include <deque>
#include <memory>

#include "presentation/bubbles/BubbleTypes.h"
#include "world/paths/PathWalker.h"

class Bubble;
class BubbleSpeaker;
class CustomerTarget;
class Follower;
class Item;
class Order;
class OrderTarget;
class QueueTarget;
class TimelineEventORDER;
enum class OrderTargetType;

// The steps of a visit, in their order. `None` is what follows a forced leave.
enum class CustomerAction {
    Occupy,
    Think,
    Order,
    Consume,
    ProceedToCheckout,
    Checkout,
    Leave,
    Despawn,
    ForcedLeave,
    None
};
enum class CustomerMood { Happy, Neutral, Annoyed, Angry };

// A guest: comes with orders and perhaps a group, goes through the steps that its place supplies, and loses hearts
// while it waits.
class Customer : public PathWalker {
public:
    static constexpr float MAX_SATISFACTION = 5;

    Customer();
    ~Customer() override;

    // The visit: Customer.cpp

    virtual void Init(float initialSatisfaction);  // after the followers were added, before the orders are
    virtual void GoToOrderPoint(OrderTarget* target, bool withFollowers);  // or to a place in its queue
    void MoveUpTo(QueueTarget& waitingPlace);                              // still in the queue for the same target
    bool NeedsSeats() const;                                               // it goes to order, not to pay

    // Stops the running step and starts `nextAction`, which then already names the step after it: a guest who waits
    // for an order has Consume, and one who waits to pay has Leave.
    virtual void PerformNextAction();
    void PerformAction(CustomerAction action);
    CustomerAction CurrentAction() const;

    void Pay(bool playPaySound);
    void HoldUpTheScript(bool holds);  // whether its end waits for this guest
    bool IsRenewable() const;          // its row lets it order again in place of leaving

    // Further orders: Customer.Orders.cpp

    bool HasNextOrder() const { return OrdersLeft() > 1; }
    bool WouldOrderAt(const OrderTarget& place) const;  // unless its row names another
    int OrdersLeft() const { return static_cast<int>(orders.size()) - currentOrderIndex; }
    void PlayOrder(std::shared_ptr<Order> next, bool allowSatisfactionDrop);
    void SetTimelineId(std::string id);  // and listens for the queued rows of the current timeline
    void CheckForQueuedOrder();

    // Leaving: Customer.Leaving.cpp

    virtual void InstantLeave();  // with its followers
    void Despawn();

    // Hearts: Customer.Hearts.cpp

    void OnUpdate() override;
    int Hearts() const;              // begun ones count
    virtual float Patience() const;  // what drains while it orders, and a fill bubble shows: from 0 to 5
    CustomerMood GetMood() const;
    void SetSatisfaction(float value);
    void AddHeart();
    void RefillCurrentHeart();
    void AddHeartBeforeLast();
    bool CurrentHeartIsFull() const;
    std::shared_ptr<Sprite> PaymentPicture() const;  // for its hearts; may be none
    void AllowSatisfactionDrop(bool allowed) { _satisfactionDropAllowed = allowed; }
    bool IsSatisfactionDropAllowed() const { return _satisfactionDropAllowed; }
    void AllowToLeave(bool allowed) { _isAllowedToLeave = allowed; }  // when the hearts run out

    // The group: Customer.Group.cpp

    int GroupSize() const { return static_cast<int>(followers.size()) + 1; }
    void GroupPlayAnimation(std::string_view animationName, bool hardcodedMood);  // else as "eat_happy" and so on
    void GetConsumeAnimations();                                                  // notes those of the order's items
    void GroupConsume(std::string_view consumeAnimation);
    void FollowersWalkTo(const std::vector<Ref<PathTarget>>& targets, std::string onSuccessAnimationName);
    void FollowersRelease();  // they stand up, and their place may call its next guest

    BubbleSpeaker* GetBubbleSpeaker() const;  // both may be none
    Bubble* GetBubble() const;
    void ShowBubble(BubbleContent content, BubbleType type, TipType tip = TipType::Simple) const;
    void HideBubble() const;

    // Set by the row that brings it.
    std::shared_ptr<TimelineEventORDER> orderEvent;
    std::vector<std::shared_ptr<Order>> orders;
    std::shared_ptr<Order> order;  // the current one
    std::vector<Ref<Follower>> followers;
    std::vector<int> queuedOrdersIndexes;  // the orders that wait for a row of their own
    std::string genericName;               // in the Customers worksheet
    std::string timelineId;
    Ref<Item> key;  // admits it to a place with that key
    float thinkingTime = 0;
    float satisfactionDropSpeed = .05f;  // hearts a second, before modifiers
    int dialogueOptionIndex = -1;
    bool useAutoDialog = false;
    bool ignoreHint = false;

    Ref<CustomerTarget> currentTarget;  // the place it goes to or is at
    Ref<OrderTarget> orderTarget;       // the same, but none for a waiting place
    CustomerAction nextAction = CustomerAction::Occupy;
    int currentOrderIndex = 0;
    bool isWaitingForQueuedOrder = false;
    bool paid = false;
    float satisfaction = 3.4f;              // hearts, from 0 to 5
    float onSimpleServiceSatisfaction = 0;  // drains in their place while an order with a fill bubble is shown
    float satisfactionDrop = 0, simpleServiceSatisfactionDrop = 0;  // in the last frame that drained
    CustomerMood mood = CustomerMood::Happy;
    float nextCustomConsumeTime = 0;  // seconds; 0: the place's
    std::string walkAnimationToNextOrder;
    std::vector<OrderTargetType> visitedTargetsTypes;
    std::vector<Ref<OrderTarget>> dirtyTargets;  // kept while it was elsewhere; they get dirty when it goes to pay

protected:
    void Begin(Routine step, bool drains);  // and moves `nextAction` on
    Routine DelayedOrder(CustomerAction delayedAction);
    virtual void GiveUp();  // there is no place to go to
    void LeaveWaitingPlace();
    static float SimpleServiceDrop(float usualSpeed);  // in this frame
    void FailOrder();                                  // unless it is complete
    void Vacate();                                     // the group stands up and gives up its order target

    bool _satisfactionDropAllowed = false;

private:
    CustomerTarget* FindPlaceAt(OrderTarget& target);
    void GoTo(CustomerTarget& place, bool withFollowers);
    void Arrive();
    void Advance();
    void TakePlace();
    void Finish(bool forced);

    void GoOnToNextOrder();
    OrderTarget* ChooseTargetFor(const Order& wanted);
    bool IsCurrentOrderQueued() const;
    bool QueuedOrderPlayed() const;
    void WaitForQueuedOrder();
    void BeginWaitingForQueuedOrder();

    void Leave(bool forced);
    CustomerTarget* WayOut(bool forced) const;
    void ReleasePlaces(bool forced);
    void GoToDespawnPoint(CustomerTarget* target);
    void DespawnGroup();

    bool HasFillOrder() const;
    bool WaitsForFillOrder() const;
    void Drain();
    void ShowHearts(bool heartsChanged);

    std::vector<PathWalker*> Group();
    void Hurry(bool hurries);  // who has been served only wants to pay, and to be gone
    void FollowTo(CustomerTarget& place);
    std::vector<Actor*> StandingActors() const;
    std::string NextConsumeAnimation(std::string_view fromOrderTarget);

    Ref<OrderTarget> _boundFor;  // also while it is only in the queue
    int _previousHearts = 0;
    bool _isAllowedToLeave = true;
    std::deque<std::string> _consumeAnimations;          // by the kinds of the items
    std::deque<std::string> _priorityConsumeAnimations;  // those that items name themselves
    std::vector<Ref<OrderTarget>> _occupiedTargets;      // kept while it is elsewhere
};
