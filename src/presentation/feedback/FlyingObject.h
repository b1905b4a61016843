#pragma once

#include "engine/scene/Component.h"

// A picture on its way across the screen.
class FlyingObject : public Component {
public:
    enum class FadeType { None, FadeIn, FadeOut };
};
