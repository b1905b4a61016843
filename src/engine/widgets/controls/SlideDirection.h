#pragma once

#include "engine/base/Math.h"

// The way from the least value of a slider or scroll bar to its greatest.
enum class SlideDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

constexpr int AxisOf(SlideDirection direction) { return direction >= SlideDirection::BottomToTop; }

// Turns a fraction of the way into a fraction from the left or bottom, and back.
constexpr float Along(SlideDirection direction, float fraction) {
    const bool reversed = direction == SlideDirection::RightToLeft || direction == SlideDirection::TopToBottom;
    return reversed ? 1 - fraction : fraction;
}

// The anchors that span a part of the way, and across it stay as they are.
inline Rect AnchorsAlong(SlideDirection direction, Rect anchors, float from, float to) {
    anchors.min[AxisOf(direction)] = std::min(Along(direction, from), Along(direction, to));
    anchors.max[AxisOf(direction)] = std::max(Along(direction, from), Along(direction, to));
    return anchors;
}
