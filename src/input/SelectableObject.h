#pragma once

#include "engine/scene/SceneEvent.h"
#include "input/InputTypes.h"

class Control;

// Something that can take a player's focus. The focus is shown only while the game is played with controllers.
class SelectableObject : public Component {
public:
    bool CanBeSelected() const { return IsActiveAndEnabled() && !dontRequireSelect && !autoSelect; }

    virtual bool CheckIfActive() const { return object->IsActiveInHierarchy(); }  // whether it takes input now
    virtual void OnHover(int playerId);
    virtual void OnDeselect(int playerId);

    // In the world: its collider, or else its rectangle.
    virtual Rect GetBounds() const;
    Vec2 GetCenter() const { return GetBounds().Center(); }

    // What a face button clicks while this has the focus; may be none.
    virtual Object* GetInteractionGameObject(ActionButtonType) const { return nullptr; }

    // Both answer whether they have used the input up.
    virtual bool TryHandleButtonEvent(ActionButtonType, ActionButtonEventType) { return false; }
    virtual bool TryHandleDirection(AxisDirection, AxisDirection /*previous*/, ActionButtonEventType) { return false; }

    bool dontRequireSelect = false;  // it never has the focus, and hears what the focus leaves
    bool autoSelect = false;         // it never has the focus
    SceneEvent<> onHover;

    static void Describe(Class<SelectableObject>& table);

protected:
    virtual Control* Selectable() const;  // the widget that shows the focus; may be none
};
