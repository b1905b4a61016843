#include "engine/graphics/Rest.h"

#include "engine/base/Time.h"
#include "engine/graphics/Painter.h"

namespace {

constexpr int FRAMES_UNTIL_AT_REST = 20;  // longer than a swaying thing lingers where it turns
constexpr float ROUNDING = .01f;          // device pixels; a canvas that follows its camera is off by as much

}  // namespace

bool Rest::Holds(const Painter& painter, Rect area) {
    const int64_t frame = Time::FrameNumber();
    const Rect place = painter.OnDevice(area);
    const Vec2 low = place.min - _place.min, high = place.max - _place.max;
    const bool watched = frame - _drawnInFrame <= 1;
    if (!watched || std::max(Dot(low, low), Dot(high, high)) > ROUNDING * ROUNDING) {
        _restsFromFrame = watched ? frame + FRAMES_UNTIL_AT_REST : frame;
        _place = place;
    }
    _drawnInFrame = frame;
    return frame >= _restsFromFrame;
}
