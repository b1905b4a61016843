#include "engine/app/WindowLoop.h"

#include <SDL.h>

#include <chrono>
#include <ctime>
#include <thread>
#include <utility>

#include "engine/app/App.h"
#include "engine/app/Frame.h"
#include "engine/app/Options.h"
#include "engine/base/Time.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/Screen.h"
#include "engine/input/RealDevices.h"

namespace {

using Clock = std::chrono::steady_clock;
using Period = std::chrono::duration<double>;

constexpr int UNHEEDED_RATE = 5;  // frames a second without the focus, and minimised: downloads go on
constexpr int LOWEST_RATE = 30;   // some displays report none
constexpr int CALM_FRAMES = 60;   // alike, until the rate falls: a load takes its steps in frames
constexpr double BRAKE = 4 / 3.;  // where the display sets the pace; a window that is covered may not be made to wait
constexpr std::chrono::milliseconds LONGEST_NAP{16};

void TakeWindowEvent(const SDL_WindowEvent& event) {
    Drawing::Refresh();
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

bool AsksForFullScreen(const SDL_Event& event) {
    if (event.type != SDL_KEYDOWN) return false;
    const SDL_Keysym& key = event.key.keysym;
    return key.sym == SDLK_F11 ? !Options::Has("debug") : key.sym == SDLK_RETURN && (key.mod & KMOD_ALT);
}

void TakeEvents() {
    RealDevices::ApplyTyping();
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (AsksForFullScreen(event)) {
            if (!event.key.repeat) WindowLoop::FullScreenAsked().Raise();
            continue;
        }
        if (event.type == SDL_QUIT) App::Quit();
        if (event.type == SDL_WINDOWEVENT) TakeWindowEvent(event.window);
        RealDevices::Take(event);
    }
}

// How many frames may come for each that the display shows.
double Haste() {
    static int stillFrames = 0;
    stillFrames = Drawing::IsStill() ? stillFrames + 1 : 0;
    if (stillFrames > 0) return stillFrames < CALM_FRAMES ? 2 : 1;
    return Screen::WaitsForDisplay() ? BRAKE : 1;
}

Clock::duration ShortestFrame() {
    const int displayRate = std::max(Screen::Desktop().refreshRate, LOWEST_RATE);
    const bool isHeeded = App::HasFocus() && !App::IsPaused();
    const double rate = isHeeded ? Haste() * displayRate : UNHEEDED_RATE;
    return std::chrono::duration_cast<Clock::duration>(Period(1 / rate));
}

// How long the machine has slept since it was started: the frames' clock rests meanwhile.
double SecondsAsleep() {
    timespec sinceStart{};
    clock_gettime(CLOCK_BOOTTIME, &sinceStart);
    return sinceStart.tv_sec + sinceStart.tv_nsec / 1e9 - Period(Clock::now().time_since_epoch()).count();
}

// Or until there is news of the window, such as that the player has come back to it.
Clock::time_point SleepUntil(Clock::time_point due) {
    while (Clock::now() < due && !SDL_HasEvent(SDL_WINDOWEVENT)) {
        std::this_thread::sleep_until(std::min(due, Clock::now() + LONGEST_NAP));
        SDL_PumpEvents();
    }
    return std::min(due, Clock::now());
}

}  // namespace

Event<>& WindowLoop::FullScreenAsked() {
    static Event<> event;
    return event;
}

void WindowLoop::Run() {
    Clock::time_point began = Clock::now(), due = began;
    double asleep = SecondsAsleep();
    while (!App::IsQuitting()) {
        // Before the events, or whoever reads the time anew as the focus returns counts the sleep twice.
        const double asleepBefore = std::exchange(asleep, SecondsAsleep());
        Time::Sleep(asleep - asleepBefore);
        TakeEvents();
        Drawing::SetSkipped(App::IsPaused());
        const Clock::time_point before = std::exchange(began, Clock::now());
        Frame::Run(Period(began - before).count());

        due = std::max(due + ShortestFrame(), Clock::now());  // a late frame is not made up for
        due = SleepUntil(due);
    }
}
