#pragma once

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Screen.h"
#include "support/DrawingTest.h"

// An overlay that draws whatever a test tells it to, in pixels of the screen.
struct Sketch : Drawable {
    static Sketch* Of(std::function<void(Painter&)> strokes) {
        Sketch* sketch = Object::Create("Sketch")->Add<Sketch>();
        sketch->strokes = std::move(strokes);
        return sketch;
    }

    Rect Bounds() const override { return {{}, Screen::Size()}; }
    bool IsOverlay() const override { return true; }
    void Draw(Painter& painter) override { strokes(painter); }

    std::function<void(Painter&)> strokes;
};

// A screen on which a reference pixel is an eighth of a pixel.
class SketchTest : public DrawingTest {
protected:
    SketchTest() : DrawingTest(256, 144) {}

    void Show(std::function<void(Painter&)> strokes) {
        Sketch* sketch = Sketch::Of(std::move(strokes));
        Shoot();
        sketch->object->Destroy();
    }
};

inline std::string SvgOf(std::string_view attributes, std::string_view shapes) {
    return Concat("<svg xmlns='http://www.w3.org/2000/svg' ", attributes, ">", shapes, "</svg>");
}
