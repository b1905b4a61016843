#pragma once

#include "engine/scene/Component.h"

class Slider;

// Turns its object once round, clockwise, while a slider goes from 0 to 1.
class RadialSliderHandle : public Component {
public:
    void Init();
    void OnSliderUpgrade(float value);

    Ref<Slider> slider;

    static void Describe(Class<RadialSliderHandle>& table);

protected:
    void OnCreated() override { Init(); }
};
