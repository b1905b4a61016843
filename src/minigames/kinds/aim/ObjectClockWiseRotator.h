#pragma once

#include "engine/scene/Component.h"

// Turns its object, on which the holders hang.
class ObjectClockWiseRotator : public Component {
public:
    // The holders stay upright or, with `rotateChild`, turn against it, but not their slots.
    void OnUpdate(bool rotateChild);
    void IncreaseAngle(float degrees) { _increase += degrees; }
    void Reset() { _increase = 0; }

    float toRotate = 0;  // degrees a second, counter-clockwise

    static void Describe(Class<ObjectClockWiseRotator>& table);

private:
    float _increase = 0;
};
