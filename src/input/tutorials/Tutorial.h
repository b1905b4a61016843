#pragma once

#include <functional>
#include <memory>

#include "engine/base/Ref.h"
#include "input/tutorials/TutorialRow.h"

class Bubble;
class ClickRule;
class Item;
class LocationMarker;
class Minigame;
class Object;
class Operative;
class Order;
class Popup;
class TutorialStep;

// A hint of the worksheet. At its trigger it shows a line, points at something, and is over when that has been pressed;
// from then on it counts as seen. Whatever else ends it leaves it unseen, and it comes again at its next trigger.
class Tutorial : public Tracked {
public:
    explicit Tutorial(TutorialRow cells);
    virtual ~Tutorial();

    void Init();                   // it waits for its trigger
    void Activate();               // shows it, if what it points at is there
    void Update();                 // every frame while it is open
    virtual void CloseTutorial();  // unseen
    void FinishCurrentEvent();     // seen
    bool IsOpen() const { return _isOpen; }
    virtual bool IsCovered() const { return false; }  // it would open unseen, and so it waits

    // What a hint would ask for there is known without being told, or has been seen to.
    static bool IsDone(const Object& target);

    const TutorialRow row;

protected:
    // The triggers call these. Kinds look closer before they hand on to `HandleAction`, which has the hint shown after
    // its delay, if the conditions hold by then. `target` is what the trigger tells of; without one the hint looks for
    // its own. It is shown only if `holds` says that what the trigger told of is not over by then.
    void HandleAction(Object* target = nullptr, std::function<bool()> holds = {});
    virtual void OnOrderShown(const Order& order, Bubble* bubble);
    virtual void OnItemPicked(const Operative* operative, Item* item);
    virtual void OnPopupShow(Popup* popup);
    virtual void OnLocationMarkerShown(LocationMarker* marker);
    virtual void OnMinigameStarted(Minigame* minigame);

    virtual Object* FindTarget() const;     // by the row's name
    virtual Object* FindExplained() const;  // in the place, and not to be covered; may be none
    virtual bool CanShow() const;           // what it points at is there
    virtual void Show();

    std::unique_ptr<TutorialStep> _step;

private:
    struct Trigger;
    static const Trigger TRIGGERS[];

    bool CheckConditions() const;
    bool IsSeen() const;

    Ref<Object> _target;
    bool _triggerHasTarget = false;
    std::function<bool()> _triggerHolds;
    Ref<Object> _wish;  // the bubble of the order that it tells of
    bool _isOpen = false;
};
