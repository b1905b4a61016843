#pragma once

#include "core/C.h"
#include "level/timeline/TimelineEvent.h"

class Bubble;
class Object;
class OrderTarget;

// TUTORIAL: asks whether the rows of its section are to be shown, and jumps over them if not.
class TimelineEventTUTORIAL final : public TimelineEvent {
public:
    TimelineEventTUTORIAL(Timeline& timeline, Row row);

    void Play() override;
    void Skip() override;  // without the jump: the section's rows are skipped one by one, with their effects
    void Finish() override;
    void Answer(bool show);
    void Release() override;

    const int skipLines;  // the rows of the section, this one included

private:
    Ref<Bubble> _bubble;
};

// TUTORIAL_HINT: an arrow and a bubble, which hold the game until the player clicks what they point at.
class TimelineEventTUTORIALHINT final : public TimelineEvent {
public:
    // The "#arg" cell. The last three show the hint when that first happens; the script waits for the very last only.
    static constexpr std::string_view POINTERONLY_PARAMETER = "pointerOnly", INVENTORYFULL_PARAMETER = "inventoryFull",
                                      DELETEITEM_PARAMETER = "deleteInventory",
                                      ORDERTARGETDIRTY_PARAMETER = "orderTargetDirty";

    TimelineEventTUTORIALHINT(Timeline& timeline, Row row);

    void Play() override;
    void Finish() override;  // the input hub calls it at the click
    void Skip() override;
    void Release() override;

private:
    void OnInventoryFull();
    void OnDeleteAttempt();
    void OnDirtyChanged(OrderTarget* place, bool isDirty);
    void ShowTutorial(bool atSpeaker, Object* clickable);
    void ShowArrow();
    void HideTutorial();

    const C::TimelineParams _place, _arg;
    Ref<Object> _hintedObject, _arrow;
    Ref<Bubble> _bubble;
    Ref<TimelineEvent> _previousBlocker;  // the hint that this one has interrupted, and what was to be clicked for it
    Ref<Object> _previousClickable;
    bool _listens = false, _isShown = false;
};
