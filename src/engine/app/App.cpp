#include "engine/app/App.h"

#include <utility>

#include "engine/scene/Component.h"

namespace {

struct State {
    bool quitting = false;
    bool focused = true;
    bool paused = false;
} state;

}  // namespace

void App::Quit() { state.quitting = true; }
bool App::IsQuitting() { return state.quitting; }
bool App::HasFocus() { return state.focused; }
bool App::IsPaused() { return state.paused; }

void App::SetFocus(bool focused) {
    if (std::exchange(state.focused, focused) != focused) ComponentCalls::FocusChanged(focused);
}

void App::SetPaused(bool paused) {
    if (std::exchange(state.paused, paused) != paused) ComponentCalls::PauseChanged(paused);
}

void App::Reset() { state = {}; }
