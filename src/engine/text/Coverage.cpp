/*
 * Combines pictures of coverage by keeping the larger value at each pixel, not the sum, so that
 * overlapping shapes do not thicken each other's soft edges. Both operations cut off what falls
 * outside the picture.
 */
#include "engine/text/Coverage.h"

#include <algorithm>
#include <cmath>

void Coverage::Add(const Coverage& other, int left, int top) {
    // In the other picture's columns: at left = -3, a width of 10 over one of 5 leaves 3 to 7,
    // which land on 0 to 4.
    const int first = std::max(0, -left), last = std::min(other.width, width - left);
    for (int y = std::max(0, -top); y < std::min(other.height, height - top); ++y) {
        const uint8_t* from = other.Row(y);
        uint8_t* to = Row(top + y);
        for (int x = first; x < last; ++x)
            if (from[x] > to[left + x]) to[left + x] = from[x];
    }
}

// A pixel's coverage tells how far beyond its middle the shape ends, so each pixel of the edge stamps a disc that is
// larger by that much.
Coverage Coverage::Grown(float radius) const {
    Coverage grown = *this;
    if (radius <= 0) return grown;

    // For a radius of 1.5 the disc is 5 wide, with 383 in the middle, 128 one pixel away and -128
    // two away. A full pixel thus gives 255 - 128 = 127 at that distance.
    const int reach = std::ceil(radius), side = 2 * reach + 1;
    std::vector<int> disc(side * side);
    for (int i = 0; i < side * side; ++i)
        disc[i] = std::lround(255 * (radius - std::hypot(i % side - reach, i / side - reach)));

    for (int y = 0; y < height; ++y) {
        const uint8_t *row = Row(y), *above = Row(std::max(y - 1, 0)), *below = Row(std::min(y + 1, height - 1));
        for (int x = 0; x < width; ++x) {
            const int value = row[x];
            if (value == 0) continue;
            const int left = std::max(x - reach, 0), right = std::min(x + reach, width - 1);
            // Only five full values give 255 here. Such a pixel lies inside the shape, where the
            // stamps of the edge suffice, and the copy already holds its own value.
            if ((value & above[x] & below[x] & row[std::max(x - 1, 0)] & row[std::min(x + 1, width - 1)]) == 255)
                continue;
            for (int v = std::max(y - reach, 0), last = std::min(y + reach, height - 1); v <= last; ++v) {
                const int* stamp = disc.data() + (v - y + reach) * side + reach;
                uint8_t* to = grown.Row(v);
                for (int u = left; u <= right; ++u) {
                    const int reached = value + stamp[u - x];
                    if (reached > to[u]) to[u] = reached > 255 ? 255 : reached;
                }
            }
        }
    }
    return grown;
}
