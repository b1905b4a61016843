#pragma once

#include <string_view>

class MainManager;

// What no reader can see on its own: an id that stands for nothing in another worksheet or in the configuration, and
// a number that would only be looked at in the middle of a level. Each is told with its row, and nothing is changed.
namespace SheetReferences {

void CheckMainSheets(const MainManager& game);
void CheckLevelSheets(const MainManager& game);

// "critterShowTime": a balance value. "cookingTime@Oven": for one object, a parameter of upgrades too.
bool IsModifier(std::string_view modifier);

}  // namespace SheetReferences
