#include "engine/app/WindowLoop.h"

#include <SDL.h>

#include <chrono>
#include <thread>
#include <utility>

#include "engine/app/App.h"
#include "engine/app/Frame.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/Screen.h"
#include "engine/input/RealDevices.h"

namespace {

using Clock = std::chrono::steady_clock;
using Period = std::chrono::duration<double>;

constexpr int MINIMISED_RATE = 10;  // frames a second, without drawing: downloads go on
constexpr int LOWEST_RATE = 30;     // some displays report none

void TakeWindowEvent(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            return App::SetFocus(true);
        case SDL_WINDOWEVENT_FOCUS_LOST:
            return App::SetFocus(false);
        case SDL_WINDOWEVENT_MINIMIZED:
            return App::SetPaused(true);
        case SDL_WINDOWEVENT_SHOWN:
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
            return App::SetPaused(false);
    }
}

void TakeEvents() {
    RealDevices::ApplyTyping();
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (event.type == SDL_QUIT) App::Quit();
        if (event.type == SDL_WINDOWEVENT) TakeWindowEvent(event.window);
        RealDevices::Take(event);
    }
}

// Where the display sets the pace this is only a brake: a window that is covered may not be made to wait.
Clock::duration ShortestFrame() {
    const int displayRate = std::max(Screen::Desktop().refreshRate, LOWEST_RATE);
    const int rate = App::IsPaused() ? MINIMISED_RATE : Screen::WaitsForDisplay() ? 2 * displayRate : displayRate;
    return std::chrono::duration_cast<Clock::duration>(Period(1.0 / rate));
}

}  // namespace

void WindowLoop::Run() {
    Clock::time_point began = Clock::now(), due = began;
    while (!App::IsQuitting()) {
        TakeEvents();
        Drawing::SetSkipped(App::IsPaused());
        const Clock::time_point before = std::exchange(began, Clock::now());
        Frame::Run(Period(began - before).count());

        due = std::max(due + ShortestFrame(), Clock::now());  // a late frame is not made up for
        std::this_thread::sleep_until(due);
    }
}
