#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// The plain colours in which paths, nodes and spawn points are drawn for developers.
class MaterialManager : public Component {
public:
    static constexpr Color BLACK{0, 0, 0}, GREY{.5f, .5f, .5f}, WHITE{1, 1, 1};
    static constexpr Color RED{1, 0, 0}, GREEN{0, 1, 0}, BLUE{0, 0, 1};
};
