#include "engine/tweens/Curve.h"

#include "engine/base/Math.h"

float Curve::At(float time) const {
    const size_t next = std::ranges::upper_bound(keys, time, {}, &Key::time) - keys.begin();
    if (next == 0) return keys.front().value;
    if (next == keys.size()) return keys.back().value;
    const Key &from = keys[next - 1], &to = keys[next];
    if (from.value == to.value) return to.value;
    const float span = to.time - from.time, t = (time - from.time) / span;
    const float eased = Lerp(from.value, to.value, Eased(to.ease, t));
    if (to.ease != Ease::Smooth) return eased;
    return eased + span * t * (1 - t) * ((1 - t) * SlopeAt(next - 1) - t * SlopeAt(next));
}

// That of the line through both neighbours; level at open ends and next to a stretch that stands still.
float Curve::SlopeAt(size_t index) const {
    const size_t last = keys.size() - 1;
    if (!closed && (index == 0 || index == last)) return 0;
    const size_t arriving = index == 0 ? last : index, leaving = index == last ? 0 : index;
    const Key &before = keys[arriving - 1], &after = keys[leaving + 1];
    const float span = keys[arriving].time - before.time + after.time - keys[leaving].time;
    if (span <= 0 || before.value == keys[index].value || after.value == keys[index].value) return 0;
    return (after.value - before.value) / span;
}
