#include "engine/graphics/Screen.h"

#include <SDL.h>

#include "engine/base/Hush.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/graphics/Gpu.h"
#include "engine/graphics/Svg.h"
#include "engine/graphics/x11/AskForSize.h"
#include "engine/graphics/x11/EndWithDisplay.h"
#include "engine/resources/Content.h"

namespace {

constexpr int LARGEST_SIDE = 8192;
constexpr int SMALLEST_WINDOW[] = {480, 270};
constexpr double SETTLING_SECONDS = .25;
constexpr int ICON_SIZE = 128;
constexpr int AMPLE_ROOM = 100;      // above and below a window
constexpr float RATIO_SLACK = .01f;  // pixels that a shape may be off by

struct State {
    SDL_Window* window = nullptr;
    bool offscreen = false, seldomDrawn = false;
    bool fullScreen = false;
    bool vsync = true;
    int width = 1280, height = 720;  // of the picture
    SDL_Point frame{1280, 720};      // what it lies in, in the same pixels
    SDL_Point windowedSize{1280, 720};
    float narrowest = 0, widest = std::numeric_limits<float>::infinity();
    float earlierDensity = 0;
    double settlesAt = 0;
} state;

bool Fail(std::string_view why) {
    Log::Error(why);
    Screen::Close();
    return false;
}

// With no display to be found, SDL falls back on a driver that shows nothing.
bool StartVideo(bool offscreen) {
    const Hush hush;
    const char* chosen = offscreen ? "offscreen" : std::getenv("SDL_VIDEODRIVER");
    SDL_SetHintWithPriority("SDL_VIDEODRIVER", chosen, SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    EndWithDisplay();
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return chosen || (driver != "offscreen" && driver != "dummy" && driver != "evdev");
}

// On Wayland a window has the size that it is told, and its earlier one after full screen. SDL draws it larger when
// asked to, and the desktop then cuts the picture off.
bool DesktopSetsSize() { return SDL_GetCurrentVideoDriver() == std::string_view("wayland"); }

void FitPicture() {
    const auto [width, height] = state.frame;
    state.width = std::clamp<float>(height * state.widest + RATIO_SLACK, 1, width);
    state.height = std::clamp<float>(width / state.narrowest + RATIO_SLACK, 1, height);
}

void Measure() {
    SDL_Point frame{};
    SDL_GL_GetDrawableSize(state.window, &frame.x, &frame.y);
    if (frame.x <= 0 || frame.y <= 0 || (frame.x == state.frame.x && frame.y == state.frame.y)) return;
    state.earlierDensity = Screen::SettledDensity();
    state.settlesAt = Time::RealNow() + SETTLING_SECONDS;
    state.frame = frame;
    FitPicture();
}

int NoticeResize(void*, SDL_Event* event) {
    if (event->type == SDL_WINDOWEVENT) Measure();
    return 0;
}

// On the window's display, and before there is a window on the first. SDL goes on counting a display that was switched
// off, without any room: the desktop has then moved the window to another.
SDL_Rect UsableDesktop() {
    SDL_Rect usable{};
    SDL_GetDisplayUsableBounds(std::max(0, SDL_GetWindowDisplayIndex(state.window)), &usable);
    for (int i = 0; SDL_RectEmpty(&usable) && i < SDL_GetNumVideoDisplays(); ++i)
        SDL_GetDisplayUsableBounds(i, &usable);
    return SDL_RectEmpty(&usable) ? SDL_Rect{0, 0, LARGEST_SIDE, LARGEST_SIDE} : usable;
}

// As asked for, but shrunk in proportion where there is less room.
SDL_Point Fitted(SDL_Point size, SDL_Rect room) {
    const float fit = std::min({1.f, float(room.w) / size.x, float(room.h) / size.y});
    return {int(size.x * fit), int(size.y * fit)};
}

// In the middle of the room.
void PlaceWindow(SDL_Point size, SDL_Rect room) {
    size = Fitted(size, room);
    AskForSize(state.window, size);
    SDL_SetWindowPosition(state.window, room.x + (room.w - size.x) / 2, room.y + (room.h - size.y) / 2);
}

// On a small desktop the title bar counts. It takes a moment until its height can be asked for.
void MakeRoomForTitleBar() {
    SDL_Point size{};
    SDL_GetWindowSize(state.window, &size.x, &size.y);
    SDL_Rect room = UsableDesktop();
    if (state.fullScreen || room.h - size.y >= AMPLE_ROOM) return;

    int top = 0, left = 0, bottom = 0, right = 0;
    for (int wait = 0; top == 0 && wait < 20; ++wait) {
        SDL_Delay(10);
        SDL_PumpEvents();
        if (SDL_GetWindowBordersSize(state.window, &top, &left, &bottom, &right) != 0) return;
    }
    room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
    PlaceWindow(size, room);
}

// A window that is moved before the desktop has let it go fills the screen again. One that waits in vain stays where
// the desktop puts it in the end.
bool AwaitLeave() {
    const auto isHeld = [] { return (SDL_GetWindowFlags(state.window) & SDL_WINDOW_FULLSCREEN) != 0; };
    for (int wait = 0; wait < 200 && isHeld(); ++wait) {
        SDL_Delay(10);
        SDL_PumpEvents();
    }
    return !isHeld();
}

// With ample room for the title bar: a busy desktop may be slow to tell its height again.
void LeaveFullScreen() {
    if (DesktopSetsSize() || !AwaitLeave()) return;
    SDL_Rect room = UsableDesktop();
    room.y += AMPLE_ROOM / 2;
    room.h -= AMPLE_ROOM;
    PlaceWindow(state.windowedSize, room);
}

bool OpenWindow(const std::string& title) {
    // Without a window the frames go to a texture, which unlike the driver's own surface can change its size.
    const SDL_Point size = state.offscreen ? SDL_Point{16, 16} : Fitted(state.windowedSize, UsableDesktop());
    Uint32 flags = SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    if (state.fullScreen && !state.offscreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    state.window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
    return state.window && Gpu::Start(state.window);
}

void ShowWindow() {
    if (!DesktopSetsSize()) SDL_SetWindowMinimumSize(state.window, SMALLEST_WINDOW[0], SMALLEST_WINDOW[1]);
    SDL_ShowWindow(state.window);
    MakeRoomForTitleBar();
    Screen::SetVSync(state.vsync);
    Measure();
    state.settlesAt = 0;
    SDL_AddEventWatch(NoticeResize, nullptr);
}

Vec2 PixelsPerPoint() {
    const Vec2 points = Screen::WindowSize();
    return {state.frame.x / points.x, state.frame.y / points.y};
}

}  // namespace

bool Screen::Open(const Settings& settings) {
    const float narrowest = state.narrowest, widest = state.widest;  // a driven run opens it when the game is up
    Close();
    LimitShape(narrowest, widest);
    SetSize(settings.width, settings.height);
    state.offscreen = settings.offscreen;
    state.seldomDrawn = settings.seldomDrawn;
    state.fullScreen = settings.fullScreen;
    if (!StartVideo(settings.offscreen)) {
        return Fail(settings.offscreen ? Concat("Drawing without a display is not possible here: ", SDL_GetError())
                                       : "There is no display to open the game's window on.");
    }
    if (!OpenWindow(settings.title)) return Fail(Concat("The game's window cannot be opened: ", SDL_GetError()));
    if (HasWindow()) ShowWindow();
    return true;
}

void Screen::Close() {
    Gpu::Stop();
    if (state.window) {
        SDL_DelEventWatch(NoticeResize, nullptr);
        SDL_DestroyWindow(state.window);
    }
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    state = {};
}

bool Screen::IsOpen() { return Gpu::Renderer() != nullptr; }
bool Screen::HasWindow() { return state.window && !state.offscreen; }
bool Screen::IsWindowHeld() {
    return HasWindow() && ((SDL_GetWindowFlags(state.window) & SDL_WINDOW_MAXIMIZED) ||
                           SDL_GetGlobalMouseState(nullptr, nullptr) != 0);
}
bool Screen::IsSeldomDrawn() { return state.seldomDrawn; }

int Screen::Width() { return state.width; }
int Screen::Height() { return state.height; }
Vec2 Screen::Size() { return {float(state.width), float(state.height)}; }
float Screen::Density() { return std::min(state.width / REFERENCE_SIZE.x, state.height / REFERENCE_SIZE.y); }
float Screen::SettledDensity() { return Time::RealNow() < state.settlesAt ? state.earlierDensity : Density(); }

void Screen::LimitShape(float narrowest, float widest) {
    state.narrowest = narrowest;
    state.widest = widest;
    FitPicture();
}

Vec2 Screen::Margin() {
    if (!HasWindow()) return {};
    return {float((state.frame.x - state.width) / 2), float((state.frame.y - state.height) / 2)};
}

void Screen::SetSize(int width, int height) {
    state.windowedSize = {std::clamp(width, 1, LARGEST_SIDE), std::clamp(height, 1, LARGEST_SIDE)};
    if (!HasWindow()) {
        state.frame = state.windowedSize;
        FitPicture();
    } else if (!state.fullScreen) {
        AskForSize(state.window, state.windowedSize);
        Measure();
    }
}

Vec2 Screen::WindowSize() {
    SDL_Point size = state.frame;
    if (HasWindow()) SDL_GetWindowSize(state.window, &size.x, &size.y);
    return {float(std::max(size.x, 1)), float(std::max(size.y, 1))};
}

bool Screen::IsFullScreen() { return state.fullScreen; }

void Screen::SetFullScreen(bool fullScreen) {
    if (fullScreen == state.fullScreen) return;
    if (HasWindow()) {
        if (fullScreen) SDL_GetWindowSize(state.window, &state.windowedSize.x, &state.windowedSize.y);
        if (SDL_SetWindowFullscreen(state.window, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0)
            return Log::Warning("The window cannot change to or from full screen: ", SDL_GetError());
        Measure();
    }
    state.fullScreen = fullScreen;
    if (!fullScreen && HasWindow()) LeaveFullScreen();
}

Vec2 Screen::FromWindow(Vec2 point) {
    const Vec2 pixel = point * PixelsPerPoint() - Margin();
    return {pixel.x, state.height - pixel.y};
}

Vec2 Screen::ToWindow(Vec2 pixel) {
    const Vec2 scale = PixelsPerPoint(), inFrame = Vec2{pixel.x, state.height - pixel.y} + Margin();
    return {inFrame.x / scale.x, inFrame.y / scale.y};
}

Screen::Resolution Screen::Desktop() {
    SDL_DisplayMode mode;
    if (!HasWindow() || SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(state.window), &mode) != 0)
        return {1920, 1080};
    return {mode.w, mode.h, mode.refresh_rate > 0 ? mode.refresh_rate : 60};
}

int Screen::DisplayCount() { return HasWindow() ? std::max(1, SDL_GetNumVideoDisplays()) : 1; }

void Screen::MoveToDisplay(int index) {
    if (!HasWindow() || index < 0 || index >= DisplayCount()) return;
    const int middle = SDL_WINDOWPOS_CENTERED_DISPLAY(index);
    SDL_SetWindowPosition(state.window, middle, middle);
}

void Screen::SetVSync(bool wait) {
    state.vsync = wait;
    SDL_SetHint(SDL_HINT_RENDER_VSYNC, wait && HasWindow() ? "1" : "0");  // for a renderer that is made after a reset
    if (HasWindow() && IsOpen() && SDL_RenderSetVSync(Gpu::Renderer(), wait) != 0) state.vsync = false;
}

bool Screen::WaitsForDisplay() {
    if (!HasWindow() || !state.vsync) return false;
    return !(SDL_GetWindowFlags(state.window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
}

void Screen::SetIcon(std::string_view svgPath) {
    const auto text = Content::Read(Concat("resources/", svgPath, ".svg"));
    const auto svg = text ? Svg::Parse(*text) : std::nullopt;
    if (!svg) return Log::Error("There is no picture ", Quoted(svgPath), " for the window's icon");
    if (!HasWindow()) return;

    const float side = std::max(svg->view.Width(), svg->view.Height());
    Bitmap icon = svg->Render(Rect::Around(svg->view.Center(), {side, side}), ICON_SIZE, ICON_SIZE);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.pixels.data(), icon.width, icon.height, 32,
                                                              icon.width * sizeof(Pixel), SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(state.window, surface);
    SDL_FreeSurface(surface);
}
