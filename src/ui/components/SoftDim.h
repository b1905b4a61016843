#pragma once

#include "engine/scene/Component.h"

// Fades its object's group in when it is switched on, but not when one popup hands the dim to the next.
class SoftDim : public Component {
public:
    float seconds = .15f;  // of real time

    static void Describe(Class<SoftDim>& table);

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    int64_t _lastShownFrame = -2;
};
