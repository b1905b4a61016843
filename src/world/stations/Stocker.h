#pragma once

#include "engine/scene/Component.h"

// A stock of one item, which fills up again.
class Stocker : public Component {
public:
    int Count() const { return _count; }

private:
    int _count = 0;
};
