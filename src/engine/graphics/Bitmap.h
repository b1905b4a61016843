#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string_view>
#include <vector>

struct Color;

struct Pixel {
    static Pixel Of(Color color);  // the nearest, channel by channel

    uint8_t r = 0, g = 0, b = 0, a = 0;

    bool operator==(const Pixel&) const = default;
};

// Pixels in memory, row by row from the top. Safe to use on worker threads.
struct Bitmap {
    Bitmap() = default;
    Bitmap(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}

    static std::optional<Bitmap> Decode(std::string_view bytes);          // PNG, JPEG or SVG; alpha not multiplied in
    [[nodiscard]] bool SavePng(const std::filesystem::path& file) const;  // logs why not

    Pixel* Row(int y) { return pixels.data() + size_t(y) * width; }
    const Pixel* Row(int y) const { return pixels.data() + size_t(y) * width; }
    Pixel At(int x, int y) const { return Row(y)[x]; }

    void Premultiply();
    void Unpremultiply();
    Bitmap Halved() const;  // an odd side is rounded up

    int width = 0, height = 0;
    std::vector<Pixel> pixels;
};
