#pragma once

#include <functional>
#include <string_view>

// The running program: its start, its loop and its end.
namespace App {

constexpr std::string_view NAME = "Marram Quay";
constexpr std::string_view IDENTIFIER = "marram-quay";  // never changes: folders and stored keys carry it

std::string_view Version();  // "0.1.0"

// Ends the program after this frame. Every component gets `OnQuit` first, while all others still work.
void Quit();
bool IsQuitting();

// The window, the driver and tests say so here; components hear of a change within the call.
bool HasFocus();
void SetFocus(bool focused);
bool IsPaused();  // while the window is minimised
void SetPaused(bool paused);

// For `main`: takes over the engine's options, then plays in a window or as `--drive` says, and answers the exit
// status.
[[nodiscard]] bool ApplyOptions();  // false, with a message, for one that cannot be used

// The store lies in the data folder, which is known only now, and the preparation may read there; when it fails, the
// first scene is not loaded. The window fills the screen where the store has a 1 under that key.
int Run(std::string_view storeFile = {}, const std::function<bool()>& prepare = {},
        std::string_view fullScreenKey = {});

void Reset();

}  // namespace App
