#pragma once

#include <cstdint>
#include <vector>

// How much of each pixel a shape covers, from 0 to 255, row by row from the top.
struct Coverage {
    Coverage() = default;
    Coverage(int width, int height) : width(width), height(height), values(size_t(width) * height) {}

    uint8_t* Row(int y) { return values.data() + size_t(y) * width; }
    const uint8_t* Row(int y) const { return values.data() + size_t(y) * width; }

    void Add(const Coverage& other, int left, int top);  // what lies outside is left out
    Coverage Grown(float radius) const;                  // with round corners, within the same size

    int width = 0, height = 0;
    std::vector<uint8_t> values;
};
