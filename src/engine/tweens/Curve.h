#pragma once

#include <vector>

#include "engine/tweens/Ease.h"

// A number over time, through keys. It holds the first value before the first key and the last one after the last.
struct Curve {
    struct Key {
        float time = 0;
        float value = 0;
        Ease ease = Ease::Linear;  // of the way that leads to this key
    };

    float At(float time) const;

    std::vector<Key> keys;  // at least one, in order of time
    bool closed = false;    // the last key is the first again, and a smooth curve runs through it without slowing

private:
    float SlopeAt(std::size_t index) const;
};
