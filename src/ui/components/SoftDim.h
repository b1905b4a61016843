#pragma once

#include "engine/scene/Component.h"

// Fades its object's group in when it is switched on, and out before it is switched off.
class SoftDim : public Component {
public:
    // On its way out it still takes the pointer, or the second half of a double click would press what lay behind the
    // popup. Shown again then, it turns back without a flicker.
    static void SetShown(Object& dim, bool shown);

    float seconds = .18f;  // of real time; it is gone before the popup is

    static void Describe(Class<SoftDim>& table);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    bool _shown = true;
};
