#pragma once

#include "engine/scene/SceneEvent.h"
#include "engine/widgets/controls/Control.h"
#include "engine/widgets/controls/SlideDirection.h"

// A number between two limits; when it is not interactable, a gauge.
class Slider : public Control, public DragHandler {
public:
    float GetValue() const { return _value; }
    void SetValue(float value);  // kept within the limits; raises `onChanged` when it differs
    void SetValueSilently(float value);
    float Fraction() const { return InverseLerp(min, max, _value); }
    void SetFraction(float fraction) { SetValue(Lerp(min, max, fraction)); }

    bool DragsAtOnce() const override { return IsInteractable(); }
    bool WantsDragAlong(int) const override { return IsInteractable(); }
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void Refresh(const Surroundings& surroundings) override;

    float min = 0, max = 1;
    bool wholeNumbers = false;
    SlideDirection direction = SlideDirection::LeftToRight;
    Ref<Object> bar;   // spans its parent up to the value; a filled image gets the value as its amount instead
    Ref<Object> knob;  // travels across its parent
    SceneEvent<float> onChanged;

    static void Describe(Class<Slider>& table);

protected:
    void OnCreated() override;

private:
    const Object& Track() const;
    void PlaceParts();

    float _value = 0;
    float _grip = 0;  // from the knob's middle to where the pointer holds it
};
