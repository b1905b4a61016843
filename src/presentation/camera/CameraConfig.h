#pragma once

#include "engine/scene/Component.h"

// How the view is fitted to screens of different shapes.
class CameraConfig : public Component {
public:
    virtual void Init();
};
