#include "level/TimeSlider.h"

#include <algorithm>

namespace {

constexpr float SHORTEST_STRETCH = 1e-3f;  // seconds; stands in for thresholds that are equal or out of order

}  // namespace

// Stretch by stretch, so that a long frame does not carry one stretch's speed into the next.
void TimeSlider::Run(float seconds) {
    const struct {
        float top, bottom;
        int duration;
    } stretches[] = {
        {1, _marks[2], _seconds[2]},
        {_marks[2], _marks[1], _seconds[1] - _seconds[2]},
        {_marks[1], 0, _seconds[0] - _seconds[1]},
    };
    for (const auto& [top, bottom, duration] : stretches) {
        if (_value <= bottom) continue;
        const float fallPerSecond = (top - bottom) / std::max<float>(duration, SHORTEST_STRETCH);
        const float secondsToBottom = (_value - bottom) / fallPerSecond;
        if (seconds < secondsToBottom) return Lower(seconds * fallPerSecond);
        seconds -= secondsToBottom;
        _value = bottom;
    }
}

void TimeSlider::Lower(float share) { _value = std::max(_value - share, 0.f); }

int TimeSlider::Stars() const {
    return _value > 0 ? std::ranges::count_if(_marks, [&](float mark) { return _value >= mark; }) : 0;
}
