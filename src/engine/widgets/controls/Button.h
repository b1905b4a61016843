#pragma once

#include "engine/scene/SceneEvent.h"
#include "engine/widgets/controls/Control.h"

class Button : public Control {
public:
    // Runs the listeners and nothing else, also of a button that is hidden or not interactable.
    void Press() { onClick.Raise(); }

    void OnClick(const PointerEvent& event) override;
    void Refresh(const Surroundings& surroundings) override;

    SceneEvent<> onClick;
    Ref<Object> face;  // a child that moves while the button's own rectangle stays under the pointer
    float sink = 4;
    float hoverScale = 1.04f;

    static void Describe(Class<Button>& table);

protected:
    void OnDisabled() override;

private:
    void PoseFace(float sunk, float grown);

    float _sunk = 0, _grown = 0;  // from 0 at rest to 1
    Vec2 _restPosition, _restScale;
};
