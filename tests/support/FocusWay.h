#pragma once

#include <vector>

#include "engine/base/Math.h"

class SelectableObject;

// Where the stick takes the focus in the current view.
namespace FocusWay {

inline constexpr int DIRECTIONS = 8;

Vec2 Push(int direction);  // clockwise from up

std::vector<SelectableObject*> Candidates();
std::vector<SelectableObject*> Reachable(SelectableObject& start, const std::vector<SelectableObject*>& all);

// The first push on the shortest way there, past what others have in focus. None when no way leads there.
Vec2 FirstPush(SelectableObject& start, const SelectableObject& goal);
Vec2 Aside(SelectableObject& start);  // to whatever is next to it

}  // namespace FocusWay
