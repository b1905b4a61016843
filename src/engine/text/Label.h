#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/text/TextLayout.h"

class Painter;

// Sizes are reference pixels. The alpha of `color` fades outline and shadow too.
struct TextLook {
    Color color;
    Color outlineColor = Color::CLEAR;
    float outlineWidth = 0;
    Color shadowColor = Color::CLEAR;
    Vec2 shadowOffset;  // y is up

    bool operator==(const TextLook&) const = default;
};

// Draws a text crisply at the device's size, and keeps the pictures for as long as they serve. Keep one for each text
// on screen. Moving, fading and tinting are free; while the scale is changing, the pictures are stretched.
class Label {
public:
    Label();
    ~Label();

    // The painter's units are the layout's reference pixels.
    void Draw(Painter& painter, const TextLayout& layout, Rect box, const TextLook& look, Color tint = {});
    void Release();  // frees the pictures of a text that is hidden

private:
    struct State;
    std::unique_ptr<State> _state;
};
