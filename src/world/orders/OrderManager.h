#pragma once

#include "engine/scene/Component.h"

// The register of a level's orders.
class OrderManager : public Component {
public:
    void Init() {}
};
