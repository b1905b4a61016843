#pragma once

#include <functional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class OperativeTarget;

// Answers a tap: the station that an operative is sent to, or what lies on it, squashes and springs back.
class VFXManager : public Component {
public:
    void Init();

    // A pulse that is still running on the object ends first.
    void DoPulse(Object* pulsed, float seconds = 1, Vec2 amount = {-.15f, -.15f}, std::function<void()> onEnd = {});

private:
    void OnAddOperativeTarget(OperativeTarget* station);
};
