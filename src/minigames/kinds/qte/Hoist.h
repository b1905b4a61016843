#pragma once

#include "engine/scene/Component.h"

class Slider;

// Raises a mast, or whatever its object is, as far as a bar has risen.
class Hoist : public Component {
public:
    Ref<Slider> bar;
    float lying = 0, standing = 0;  // degrees, at an empty and at a full bar

    static void Describe(Class<Hoist>& table);

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    float Goal() const;

    float _degrees = 0;
};
