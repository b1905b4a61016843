#pragma once

#include "engine/graphics/Bitmap.h"
#include "support/EngineTest.h"

// An engine with a screen in memory. As in a driven run, it draws only for a shot.
class DrawingTest : public EngineTest {
protected:
    explicit DrawingTest(int width = 1280, int height = 720);
    ~DrawingTest() override;

    void Shoot();
    Pixel PixelAt(int x, int y) const;  // of the last shot, from the lower left

    Bitmap shot;
};

testing::Matcher<Pixel> IsColor(unsigned rgb, int tolerance = 2);
void PrintTo(Pixel pixel, std::ostream* out);
