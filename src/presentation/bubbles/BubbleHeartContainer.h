#pragma once

#include "engine/scene/Object.h"

class Image;

// One heart of a hearts bubble: a pale shape that the red one fills from below.
class BubbleHeartContainer : public Component {
public:
    void Show(float part);  // 0 or less: gone; next to nothing: it trembles

    Ref<Object> background;
    Ref<Image> heart;
    float heartShakeDistance = 2;
    float heartShakeFrequency = .08f;  // seconds from one jolt to the next

    static void Describe(Class<BubbleHeartContainer>& table);

private:
    bool _trembles = false;
};
