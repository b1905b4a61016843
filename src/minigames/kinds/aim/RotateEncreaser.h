#pragma once

#include "engine/scene/Component.h"
#include "world/paths/Dir.h"

// Remembers how its object was turned when it was made.
class RotateEncreaser : public Component {
public:
    float RotationTolerance() const { return _rotationTolerance; }  // degrees

    std::vector<Dir> correctPositions;

    static void Describe(Class<RotateEncreaser>& table);

protected:
    void OnCreated() override { _rotationTolerance = object->Rotation(); }

private:
    float _rotationTolerance = 0;
};
