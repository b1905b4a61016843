#pragma once

#include "engine/scene/Component.h"

// Fades its object's group in when it is switched on, and out before it is switched off.
class SoftDim : public Component {
public:
    // One that is hidden lets the pointer through at once. Shown again on its way out, it turns back without a flicker.
    static void SetShown(Object& dim, bool shown);

    float seconds = .15f;  // of real time

    static void Describe(Class<SoftDim>& table);

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void Aim(bool shown);

    bool _shown = true;
};
