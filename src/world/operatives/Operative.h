#pragma once

#include <deque>
#include <memory>

#include "world/operatives/Compound.h"
#include "world/operatives/OperativeRole.h"
#include "world/paths/PathWalker.h"

class BubbleSpeaker;
class FlyingObject;
class ItemMaker;
class OperativeTarget;

// What one slot of the tray shows.
struct ItemData {
    Item* item = nullptr;
    bool isGhost = true;  // only predicted, or still in flight
    bool isUnderRemove = false;
    float timeLeftToRemove = 0;
};

// A character whom the player leads. It works off the jobs lined up for it, one station after the other, and knows
// ahead what each will put on the tray. Each chapter below is a source file of its own.
class Operative : public PathWalker {
public:
    void Init();

    // The schedule: Operative.cpp

    // Dropped while another operative is on its way there.
    void AddTarget(OperativeTarget* target, bool addAsFirst = false, bool breakLock = false, bool ignoreLock = false);
    void CheckTargets(bool breakLock = false, bool ignoreLock = false);  // takes the next job, if it may
    void DeleteTargetFromSchedule(const OperativeTarget* target);
    bool HasTargetInSchedule(const OperativeTarget* target) const;  // lined up, or walked to
    std::vector<OperativeTarget*> Jobs() const;                     // the one under way, then those lined up
    OperativeTarget* GetInitTarget() const;                         // of the present job or the last
    bool HasyAnyTargetInSchedule() const { return !_schedule.empty(); }
    bool IsBusy() const { return _activity != Activity::Idle; }
    static bool TargetUsesStorySpeed(const PathTarget* target);
    void OnUpdate() override;
    void Halt() override;

    // Between jobs: Operative.Idle.cpp

    void Idle() override;
    Routine NoCoroutine();  // shakes its head, for the plain work time

    // The tray: Operative.Inventory.cpp. Helpers fill, empty and look at that of the main operative.

    void SetInventorySize(int size);
    int InventoryCount() const { return static_cast<int>(_inventory.size()); }  // its own: a helper has none
    bool IsTrayFull() const;
    int FindSlotUnderRemove() const;    // -1: nothing is being thrown away
    void AddInventoryItem(Item* item);  // from a helper it is lost when the tray is full
    // The first that holds the item; with a position, that slot, and only if it is being thrown away.
    void RemoveInventoryItem(const Item* item, int removePosition = -1);
    bool HasInventoryItem(const Item* item) const { return GetItemIndexInInventory(item) >= 0; }
    int GetItemCount(const Item* item) const;
    int GetItemIndexInInventory(const Item* item) const;             // -1: not carried
    bool HasItemFromList(const Items& items) const;                  // carried or predicted
    Item* GetFirstInventoryItemNotInList(const Items& items) const;  // when all are in it, the list's first
    int GetFirstIndexOfInventoryItemNotInList(const Items& items) const;
    ItemData GetItemData(int slot) const;  // carried ones first, then predicted ones
    void SetItemOnUnderRemove(int slot);
    void SetItemRemovableTimeLeft(int slot, float seconds);
    void SetFlyingItem(const Item* item, FlyingObject* flight);  // the last such shows as a ghost until it has landed
    void ResetFlyingItem(const Item* item);                      // and now counts as landed
    void SetVirtualItem(Item* item);

    // What the lined-up jobs will bring: Operative.Predictions.cpp

    bool HasInventoryGhostItem(const Item* item) const;
    Item* GetLastGhost() const;
    bool TryUseGhostItem(const Item* item);          // reserves a carried or predicted one as the input of a job
    bool IsGettingItem(const Item* item) const;      // predicted, and not from a cooker that has yet to finish it
    bool HasItemInSchedule(const Item* item) const;  // while it walks: one of the makers ahead gives it
    bool IsGonnaUseItemElsewhere(const Item* item, const OperativeTarget* checkTarget) const;
    void EventSucceded();
    void EventFailed();  // all predictions and reservations are void

    OperativeRole role = OperativeRole::Main;
    int inventorySize = 0;
    Ref<Item> virtualItem;  // the dish in the making
    Compound compound;
    Ref<OperativeTarget> currentInteractiontarget;  // walked to or worked at
    Ref<BubbleSpeaker> bubbleSpeaker;
    bool targetLock = false;  // it takes no further job meanwhile
    bool ignoreIdleAnimation = false;
    bool ignoreNextAmbient = false;

private:
    // Carried or predicted. A predicted one moves onto the tray as it is, with its reservation.
    struct InventoryItem {
        Ref<Item> item;
        bool used = false;      // reserved as the input of a job
        bool inCooker = false;  // a dish that a cooker here takes
        Items receipeSteps;     // what it will become at the stations ahead
        Ref<FlyingObject> flyingItem;
        bool isUnderRemove = false;
        float timeLeftToRemove = 0;
    };
    using Entry = std::shared_ptr<InventoryItem>;

    struct Job {
        Ref<OperativeTarget> operativeTarget;
        Ref<OperativeTarget> tapped;  // the same, or the place of a guest who pays at the till
        Entry ghostItem;              // the jobs of one dish share it
        Entry input;                  // reserved for it; free again after a refusal
    };

    enum class Activity { Idle, Walking, Working, BetweenJobs, GoingHome };

    OperativeTarget* RedirectToCheckout(OperativeTarget* tapped) const;
    bool IsAnotherOnTheWayTo(const OperativeTarget* target) const;
    void TakeJob();
    void StartWork();
    void FinishJob(int number);
    void FailJob();
    void EndJob();
    bool IsOnJob() const { return _activity == Activity::Walking || _activity == Activity::Working; }

    OperativeTarget* FindHome() const;
    void GoHome(OperativeTarget& home);
    void Rest(OperativeTarget* home);
    void OnWalkHomeFailed();
    Routine Fidgeting();

    Operative& TrayOwner();
    const Operative& TrayOwner() const;
    void WearTray(bool worn) const;

    Entry Predict(ItemMaker& maker);
    void HideBubble() const;

    Activity _activity = Activity::Idle;
    std::deque<Job> _schedule;
    Job _currentEvent;  // stays after its end, until the next is taken
    Entry _lastReserved;
    int _jobNumber = 0;  // of the current job: a station that ends an earlier one too late ends nothing
    std::vector<Entry> _inventory, _inventoryGhosts;
    RoutineHandle _idleCoroutine;
    float _idleMinTreshold = 0, _idleMaxTreshold = 0;  // seconds
};
