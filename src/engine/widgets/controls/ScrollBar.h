#pragma once

#include "engine/scene/SceneEvent.h"
#include "engine/widgets/controls/Control.h"
#include "engine/widgets/controls/SlideDirection.h"

// A knob of some length in a track. A scroll view that names it keeps the two in step.
class ScrollBar : public Control, public DragHandler {
public:
    float GetValue() const { return _value; }
    void SetValue(float value);  // kept within 0 and 1; raises `onChanged` when it differs
    void SetValueSilently(float value);

    bool DragsAtOnce() const override { return true; }
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void Refresh(const Surroundings& surroundings) override;

    SlideDirection direction = SlideDirection::BottomToTop;
    Ref<Object> knob;  // its parent is the track
    float knobShare = .2f;
    SceneEvent<float> onChanged;

    static void Describe(Class<ScrollBar>& table);

protected:
    void OnCreated() override;

private:
    float ShownShare() const;
    float FractionAt(Vec2 pointInTrack) const;
    void PlaceKnob();

    float _value = 1;
    float _grip = 0;  // from the knob's start to where the pointer holds it, as a share of the track
};
