#pragma once

#include "engine/scene/Component.h"

class BoxCollider;

// Keeps a collider as large as a rectangle.
class SizeAdjuster : public Component {
public:
    void Adjust();

    Ref<Object> sourceTransform;
    Ref<BoxCollider> targetCollider;

    static void Describe(Class<SizeAdjuster>& table);

protected:
    void OnFrame() override { Adjust(); }
};
