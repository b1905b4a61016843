#pragma once

#include <string>
#include <string_view>

#include "engine/base/Math.h"

// The game's picture in the window, or one in memory in its place. While it is not open it still has a size, and
// everything works but the drawing itself. Points on it are device pixels from the lower left corner.
namespace Screen {

constexpr Vec2 REFERENCE_SIZE{2048, 1152};

struct Settings {
    std::string title;
    int width = 1280, height = 720;  // of the window, in the desktop's points
    bool fullScreen = false;
    bool offscreen = false;    // needs no display
    bool seldomDrawn = false;  // pictures are painted when they are drawn, and not ahead of it
};

struct Resolution {
    int width = 0, height = 0;
    int refreshRate = 60;
};

[[nodiscard]] bool Open(const Settings& settings);  // when it cannot, it logs why in one sentence
void Close();                                       // also back to 1280 x 720 and not full screen
bool IsOpen();
bool HasWindow();     // open, and not offscreen
bool IsWindowHeld();  // by the desktop, which has maximised it, or perhaps by a hand that drags it
bool IsSeldomDrawn();

int Width();
int Height();
Vec2 Size();
float Density();         // device pixels per reference pixel, with the whole reference size in view
float SettledDensity();  // the same, but it waits while the window is being dragged to a new size

// Width by height. In a window of another shape, the picture lies in the middle between quiet bars.
void LimitShape(float narrowest, float widest);
Vec2 Margin();  // of the bar on the left and of the one at the top, in device pixels

// In the desktop's points, which on a high-density display are several pixels. Without a window they are pixels.
// The window stays where it is; one that fills the screen takes this size after it, if the desktop lets it.
void SetSize(int width, int height);
Vec2 WindowSize();
bool IsFullScreen();
void SetFullScreen(bool fullScreen);

// Between the points of the system's events, from the window's upper left corner, and ours.
Vec2 FromWindow(Vec2 point);
Vec2 ToWindow(Vec2 pixel);

Resolution Desktop();  // of the window's display; 1920 x 1080 without a window
int DisplayCount();
void MoveToDisplay(int index);  // the window, to its middle; nothing for one that is not there

void SetVSync(bool wait);
bool WaitsForDisplay();                  // whether showing a frame sets the pace; if not, the frame loop has to
void SetIcon(std::string_view svgPath);  // within the resources, without the ending

}  // namespace Screen
