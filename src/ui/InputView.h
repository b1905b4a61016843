#pragma once

#include <array>
#include <vector>

#include "engine/scene/Object.h"
#include "input/InputTypes.h"

class SelectableObject;

// Base of everything that a controller can navigate: menus, popups, gameplays, bubbles. `InputManager` decides which
// view is current; the view knows what can take the focus in it, and who may act.
class InputView : public Component {
public:
    enum class ControlType { Singleplayer, Multiplayer, None };
    using Selectables = std::vector<Ref<SelectableObject>>;

    void CollectSelectableObjectsFromChildren();  // inactive ones too
    void AddSlotToView(SelectableObject* slot);
    void AddSlotsToView(const std::vector<SelectableObject*>& slots);
    void RemoveSlotFromView(const SelectableObject* slot);
    void ClearView() { _selectableObjects.clear(); }
    virtual void RefreshView();  // before a focus is sought; in the base it drops the destroyed ones
    bool HasSelectableObject(const SelectableObject* slot) const;
    const Selectables& GetAllSelectableObjects() const { return _selectableObjects; }

    SelectableObject* GetStartSelectableObject() const { return startSlot; }
    virtual SelectableObject* FirstFocus(int playerIndex) const;  // may be none: any that is free
    void OverrideStartSlot(SelectableObject* slot);
    void BeginAt(SelectableObject* slot);  // the focus goes along, if it is here already

    // What each player had focused when the view was last left.
    SelectableObject* LastSelectableObject(int playerIndex) const { return _lastSelectableObjects.at(playerIndex); }
    void SaveLastSeenSelectableObject(int playerIndex, SelectableObject* slot);
    void Reset() { _lastSelectableObjects = {}; }

    // For input that the focus did not take: it goes to every active object that needs no focus.
    // Both answer whether one has used it up.
    bool ProcessInputForDontRequireSelectButtons(ActionButtonType button, ActionButtonEventType event);
    bool ProcessDirectionInputForDontRequireSelectButtons(AxisDirection direction, AxisDirection previousDirection,
                                                          ActionButtonEventType event);

    void ReturnToPreviousView();  // only when this view is the current one

    virtual void Init() { CollectSelectableObjectsFromChildren(); }
    virtual void OnViewActivate() { SetPlayersHanlders(); }  // each time it becomes current
    virtual void OnViewReturn() {}                           // after that, when it was by a return
    virtual void OnViewClose() {}
    virtual SelectableObject* GetDefaultSelectableObject() const;  // the default button, else the first; may be none
    virtual bool CanBeReturnedTo() const { return object->IsActiveInHierarchy(); }
    virtual bool IsLeftByBack() const { return false; }  // whether the lower face button does what the back key does

    int baseAngle = 45;                      // degrees: the first cone in which a focus move searches
    std::vector<int> rayiterations{60, 90};  // the wider ones that it tries next

    // For screens whose controls stand in the corners, so that no push leads nowhere.
    static inline const std::vector<int> FREE_ITERATIONS{60, 90, 140};

    bool supportHoldingButton = false;  // a held direction repeats the move
    Ref<SelectableObject> startSlot;    // the first focus; none: the default one
    ControlType control = ControlType::Singleplayer;

    static void Describe(Class<InputView>& table);

private:
    void SetPlayersHanlders() const;
    Selectables ListeningWithoutFocus() const;

    Selectables _selectableObjects;
    std::array<Ref<SelectableObject>, 4> _lastSelectableObjects;
};
