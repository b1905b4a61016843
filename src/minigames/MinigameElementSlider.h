#pragma once

#include "minigames/MinigameElement.h"

class Slider;

// A slider within a minigame. Its knob is what the player holds.
class MinigameElementSlider : public MinigameElement {
public:
    void Init() override;

    Ref<Slider> slider;  // on its own object
    Ref<Object> handle;  // carries the `ClickCallback`

    static void Describe(Class<MinigameElementSlider>& table);

private:
    void OnValueChanged(float value);

    bool _initialized = false;
};
