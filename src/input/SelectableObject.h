#pragma once

#include "engine/scene/SceneEvent.h"
#include "engine/widgets/controls/Control.h"
#include "input/InputTypes.h"

// Something that can take a player's focus. The focus is shown only while the game is played with controllers. The
// kinds, in `selectables/`, say what face buttons and the stick do meanwhile.
class SelectableObject : public Component {
public:
    bool CanBeSelected() const { return IsActive() && !dontRequireSelect && !autoSelect; }

    virtual bool IsActive() const { return IsActiveAndEnabled() && IsVisible(); }  // may have the focus
    virtual bool CheckIfActive() const { return object->IsActiveInHierarchy(); }   // takes input now
    virtual void OnHover(int playerId);                                            // gets the focus
    virtual void OnDeselect(int playerId);
    virtual void Select(int playerId);  // something that stands for it has got the focus

    // In the world: of the collider, else the rectangle, of `frameTarget` or of the object itself.
    virtual Rect GetBounds() const;
    Vec2 GetCenter() const { return GetBounds().Center(); }

    // What a face button clicks while this has the focus; may be none.
    virtual Object* GetInteractionGameObject(ActionButtonType button) const;

    // Both answer whether they have used the input up.
    virtual bool TryHandleButtonEvent(ActionButtonType, ActionButtonEventType) { return false; }
    virtual bool TryHandleDirection(AxisDirection, AxisDirection /*previous*/, ActionButtonEventType) { return false; }

    Ref<Object> frameTarget;             // what the focus frame surrounds in its place
    bool dontRequireSelect = false;      // it never has the focus, but gets the input that the focus did not use
    bool autoSelect = false;             // it never has the focus
    bool dontRequireVisibility = false;  // a button that works while it is hidden, or sticks out of the screen
    SceneEvent<> onHover;

    static void Describe(Class<SelectableObject>& table);

protected:
    bool IsVisible() const;
    Control* Selectable() const { return object->Get<Control>(); }  // the widget that shows the focus; may be none

    // Whether the widget of that class can be worked, and seen as a whole.
    template <class T>
    bool IsWidgetReady() const {
        const T* const widget = object->Get<T>();
        return widget && widget->IsEnabled() && widget->IsInteractable() && (dontRequireVisibility || IsFullyVisible());
    }

private:
    bool IsFullyVisible() const;
    Routine DelayedSelect();
};
