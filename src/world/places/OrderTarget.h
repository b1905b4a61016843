#pragma once

#include <map>

#include "engine/resources/Resources.h"
#include "world/places/ActionObject.h"
#include "world/places/QueueTarget.h"

class BubbleSpeaker;
class OrderTerminal;
class ServicePoint;
class Sprite;
class SpriteRenderer;
enum class CustomerAction;

enum class OrderTargetType { Default, Table, ChangingRoom, Boat, HotelRoom, Visit, Funeral, MeasureSpot };
enum class PaymentType { AtDesk, Here, Auto, None };
enum class SatisfactionMode { Drop, Freeze };  // while the guest waits for the order

// A place at which guests think, order, consume and pay, at the head of its queue.
class OrderTarget : public QueueTarget {
public:
    struct OnWalkInAction {
        Ref<Object> object;
        bool setAsActive = false;

        static void Describe(Class<OnWalkInAction>& table);
    };
    struct ObjectActivatedByItem {
        Ref<Object> objectToSetActive;
        std::vector<std::string> activatingItems;  // empty: any

        static void Describe(Class<ObjectActivatedByItem>& table);
    };

    // The place and its queue: OrderTarget.cpp

    virtual void Init();    // when the level is prepared
    void InitOnGameplay();  // when its main gameplay starts

    QueueTarget* GetCustomerTarget() { return GetFreeQueueTarget(true); }
    void CallCustomerFromQueue();  // and everybody behind moves up
    void TryRelease();             // a place that stays occupied keeps the guest as its virtual customer
    void ForceRelease();

    void SetDirty(bool dirty);
    bool NeedsCleaning() const { return cleanable && isDirty; }

    // What is switched off or moved as this place: its parent when that is its alone, else its own object.
    Object& Whole() const;
    void Translate(Vec3 offset);  // with its guest and the followers

    void Reserve(Customer& guest) override;
    void Interact(PathWalker& walker, Callback onFinish = {}) override;
    std::vector<Ref<Item>> GetOrderItems() const override;

    // The objects it switches: OrderTarget.Objects.cpp

    void HandleActionObjects(PlaceAction actionType);
    void ActivateObjectsByItems(const std::vector<Ref<Item>>& items);
    void ResetObjectsSetByItems();

    // The steps of a visit: OrderTarget.Steps.cpp. The guest runs each on itself, and each ends by starting another.

    Routine Occupy(Ref<Customer> guest);
    virtual Routine Think(Ref<Customer> guest);
    virtual Routine Order(Ref<Customer> guest);
    virtual Routine TimeoutOrder(Ref<Customer> guest);  // in place of `Order`, for somebody of the story
    virtual Routine Consume(Ref<Customer> guest);
    virtual Routine ProceedToCheckout(Ref<Customer> guest);
    Routine Checkout(Ref<Customer> guest);

    virtual OrderTarget* GetCheckoutTarget() const;  // where those who do not pay here do; none without a till
    virtual void StandUp(PathWalker& walker);
    virtual void VirtualStandUp(PathWalker& /*walker*/) {}  // it no longer counts as seated, and stays as it is
    virtual void DisplayConsumeEffects(bool /*show*/) {}
    void PlayOnGroup(Customer& guest, std::string_view animation) const;  // with the mood, if this place uses it

    OrderTargetType type = OrderTargetType::Default;
    PaymentType paymentType = PaymentType::AtDesk;
    SatisfactionMode satisfactionMode = SatisfactionMode::Drop;
    Ref<CustomerTarget> spawnPoint, despawnPoint, forcedDespawnPoint;  // none: the level's
    bool queueDestination = false;                                     // the root of a queue, which it numbers
    bool stayOccupied = false;                                         // by a guest who goes on to another order
    Ref<OrderTerminal> terminal;                                       // where guests wait after thinking
    std::vector<Ref<PathTarget>> followerTargetsAfterRelease;          // while a hotel guest pays at the desk
    Ref<Object> autoServeFlyingTarget;

    bool cleanable = false;
    bool dirtyOnInit = false;
    std::vector<Ref<Item>> cleaningItems;  // one is drawn each time it gets dirty
    Ref<SpriteRenderer> dirtySpriteRenderer;
    bool spriteSwapForDirty = false;  // its own picture changes instead
    Asset<Sprite> dirtySprite, cleanSprite;
    bool useBubblePoint = true;  // a bubble asks for the cleaning
    bool useDirtyBubblePoint = false;
    Ref<Object> dirtyBubblePoint;

    float thinkDelay = 0;  // seconds of `beforeThinkAnimation`
    std::string beforeThinkAnimation = "ambient";
    std::string thinkAnimation = "thinkabout";
    std::string orderAnimation = "order";
    std::string consumeAnimation;  // empty: by the items
    std::string afterConsumeAnimation = "ambient";
    std::string afterConsumeWalkAnimation;
    std::string storyCustomerNotServedAnimation = "ambient";
    bool useAfterConsumeAnimation = false;
    bool useCustomerMoodForAnimations = true;
    bool consumeEvenIfNotOccupiable = false;
    bool stayConsumingOnFinish = false;
    bool renewableThinking = false;                       // a renewed story order begins with thinking
    std::map<std::string, float> customConsumeTimePairs;  // seconds, by the name of an item that was served

    bool giveInARowBonus = true;
    bool giveQuickServiceBonus = true;
    bool ignoreByAllCleanBonus = false;
    bool addScoreForCleaning = false;
    bool dontPlayCashMachineSound = false;

    std::vector<ActionObject> actionObjects;
    std::vector<OnWalkInAction> onWalkInActions;  // when the guest takes the last step towards it
    std::vector<ObjectActivatedByItem> objectsActivatedOnServe;

    bool locked = false;  // for the whole level
    bool isDirty = false;
    bool isBeingCleaned = false;
    Ref<Item> cleaningItem;
    bool served = false;  // by a simple service
    bool stayedConsuming = false;
    Ref<ServicePoint> servicePoint;  // both of the same object; may be none
    Ref<BubbleSpeaker> bubbleSpeaker;

    static void Describe(Class<OrderTarget>& table);

protected:
    enum class Clock { MainGameplay, NoMinigame, Always };  // what must hold besides an active guest

    bool CanTake(const Customer& waiting) const override;
    void Admit(Customer& waiting) override;
    virtual void SettleIn(Customer& /*guest*/) {}  // takes a seat, where there is one
    virtual void GetUpToPay(Customer& guest);

    static bool Runs(Clock clock, const Customer* guest);
    static Routine CountDown(Ref<Customer> guest, float seconds, Clock clock);
    static void ShowThoughts(const Customer& guest);
    Routine ThinkItOver(Ref<Customer> guest);
    Routine Linger(Ref<Customer> guest, Clock clock);  // the after-consume animation, where it is used
    float ConsumeTime(const Customer& guest) const;
    void SettleBill(Customer& guest, CustomerAction afterAutoPayment);

    void OnCreated() override;

private:
    void FindNeighbours();
    void Release(Customer* keeper);
    void ShowDirt();
    void AskForCleaning();

    void Face(Customer& guest) const;
    void ShowOrder(Customer& guest);
    void StayHereForCheckout(Customer& guest);
    void GoToCheckoutPoint(Customer& guest);

    void InitActionObjects();
    bool MaySwitch(const ActionObject& action) const;
    bool IsSet(const ActionObject& action) const;
    Routine DelayedActionObject(PlaceAction step, Ref<Object> switched, bool active, float delay);
    Routine HandleOnWalkInObjects(Ref<Customer> guest);
};
