#pragma once

#include "engine/widgets/Graphic.h"
#include "engine/widgets/pointer/PointerEvent.h"

// The tints by which a control shows its state.
struct StateColors {
    Color normal;
    Color highlighted;
    Color pressed{.88f, .88f, .88f, 1};
    Color selected;
    Color disabled{.7f, .7f, .7f, .6f};
    float multiplier = 1;
    float fadeSeconds = .1f;  // of real time

    static void Describe(Class<StateColors>& table);
};

// Something that the player works. It takes the pointer over its whole rectangle, with or without a graphic.
// A subclass that overrides a handler or a call of `Component` calls the inherited one.
class Control : public Widget, public PressHandler, public HoverHandler {
public:
    enum class State { Normal, Highlighted, Pressed, Selected, Disabled };

    bool IsInteractable() const;  // by its own flag and by every fade group above
    bool AnswersPress() const;    // also takes pointers: a key is no quicker than they are
    bool IsSelected() const;
    void Select();

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    virtual void OnSelect();  // only this handler brings on the selected tint
    virtual void OnDeselect();
    virtual void OnKeys() {}  // every frame while it is selected

    void Refresh(const Surroundings& surroundings) override;
    bool TakesPointerAt(Vec2 local) const override;

    bool interactable = true;
    bool selectOnPress = false;
    StateColors colors;
    Ref<Graphic> tinted;  // the first graphic on or below the object when none is named

    static void Describe(Class<Control>& table);

protected:
    void OnCreated() override;
    void OnDisabled() override;

    State ShownState() const { return _state; }

private:
    State StateWithin(const Surroundings& surroundings) const;
    Color TintOf(State state) const;

    bool _held = false;
    bool _hovered = false;
    bool _showsSelected = false;
    State _state = State::Normal;
    Color _fadeFrom;
    float _fadeTime = 0;
    int64_t _refreshedFrame = -2;
};
