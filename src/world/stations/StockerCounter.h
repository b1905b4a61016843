#pragma once

#include <vector>

#include "engine/scene/Component.h"

// Below a stocker: shows its count by the skin's counter picture on its own sprite, or by one of several objects.
class StockerCounter : public Component {
public:
    bool IfShowsImages() const;  // they stand in for the station's sprite
    void Refresh(int count);

    std::vector<Ref<Object>> images;  // by count, from 0; a gap or the end shows the nearest below

    static void Describe(Class<StockerCounter>& table);
};
