/*
 * Gives a test an offscreen screen and the means to compare its pixels. Drawing is skipped while
 * frames are stepped; Shoot takes the picture that PixelAt then reads.
 */
#include "support/DrawingTest.h"

#include "engine/graphics/Drawing.h"
#include "engine/graphics/Screen.h"

DrawingTest::DrawingTest(int width, int height) {
    if (!Screen::Open({.width = width, .height = height, .offscreen = true}))
        throw std::runtime_error(log.errors.back());
    Drawing::SetSkipped(true);
}

DrawingTest::~DrawingTest() {
    Drawing::SetSkipped(false);
    Screen::Close();
}

void DrawingTest::Shoot() { shot = Drawing::Shot(); }

// Rows are stored from the top: at a height of 720, y = 0 reads row 719. An x beyond the width
// would land in another row.
Pixel DrawingTest::PixelAt(int x, int y) const { return shot.pixels.at(size_t(shot.height - 1 - y) * shot.width + x); }

testing::Matcher<Pixel> IsColor(unsigned rgb, int tolerance) {
    // The inner lambda copies the member pointer, as the matcher outlives this call. Alpha is not
    // compared.
    const auto channel = [&](const char* name, uint8_t Pixel::*member, int wanted) {
        return testing::ResultOf(
            name, [member](Pixel pixel) { return double(pixel.*member); }, testing::DoubleNear(wanted, tolerance));
    };
    return testing::AllOf(channel("red", &Pixel::r, rgb >> 16), channel("green", &Pixel::g, rgb >> 8 & 0xff),
                          channel("blue", &Pixel::b, rgb & 0xff));
}

// Cast to int, as the bytes would otherwise print as characters.
void PrintTo(Pixel pixel, std::ostream* out) {
    *out << '(' << int(pixel.r) << ", " << int(pixel.g) << ", " << int(pixel.b) << ", " << int(pixel.a) << ')';
}
