/*
 * Keeps the program's quit, focus and pause flags, tells components when focus or pause really
 * changes, and rests the sound while the game is unfocused or paused.
 */
#include "engine/app/App.h"

#include <atomic>
#include <utility>

#include "engine/scene/Component.h"
#include "engine/sound/Mixer.h"

namespace {

std::atomic<bool> isQuitting = false;  // also set by signals
bool hasFocus = true;
bool isPaused = false;

// Nobody wants to hear a game that they have turned away from.
void RestUnheeded() { Mixer::SetResting(!hasFocus || isPaused); }

}  // namespace

void App::Quit() { isQuitting = true; }
bool App::IsQuitting() { return isQuitting; }
bool App::HasFocus() { return hasFocus; }
bool App::IsPaused() { return isPaused; }

void App::SetFocus(bool focused) {
    // Repeating the present state does nothing, so components are called once per change.
    if (std::exchange(hasFocus, focused) == focused) return;
    RestUnheeded();
    ComponentCalls::FocusChanged(focused);
}

void App::SetPaused(bool paused) {
    if (std::exchange(isPaused, paused) == paused) return;
    RestUnheeded();
    ComponentCalls::PauseChanged(paused);
}

// Sets the flags directly, without telling components.
void App::Reset() {
    isQuitting = false;
    hasFocus = true;
    isPaused = false;
    RestUnheeded();
}
