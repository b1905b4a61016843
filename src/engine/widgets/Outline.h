#pragma once

#include "engine/scene/Object.h"

// A rim around the letters of the text on the same object, and a shadow below them.
class Outline : public Component {
public:
    Color color = Color::Hex(0x17344a);
    float width = 4;
    Vec2 shadow;  // how far the shadow is moved; zero: none
    Color shadowColor = Color::BLACK.WithAlpha(.35f);

    static void Describe(Class<Outline>& table);
};
