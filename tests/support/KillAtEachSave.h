#pragma once

#include <functional>
#include <string>
#include <vector>

// The first player's slot as the next start would find it, had the game been killed right after each save that
// `action` makes.
std::vector<std::string> SlotsAfterEachSave(const std::function<void()>& action);
