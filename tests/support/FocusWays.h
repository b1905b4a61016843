#pragma once

#include <array>
#include <map>
#include <vector>

#include "engine/base/Math.h"

class SelectableObject;

// Where the stick takes the focus in the current view, among the given ones.
class FocusWays {
public:
    using Slots = std::vector<SelectableObject*>;

    static Slots Candidates();                             // all that can have the focus now
    static FocusWays PastOthers(SelectableObject& start);  // without what other players have in focus

    explicit FocusWays(Slots among) : _among(std::move(among)) {}

    Slots Reachable(SelectableObject& start);

    // The first push on the shortest way. None when no way leads there.
    Vec2 FirstPush(SelectableObject& start, const SelectableObject& goal);
    Vec2 Aside(SelectableObject& start);  // to whatever is next to it

private:
    static constexpr int DIRECTIONS = 8;
    struct Way {
        SelectableObject* end;
        int firstPush;  // -1: none is needed
    };

    std::vector<Way> WaysFrom(SelectableObject& start);  // the shortest first
    const std::array<SelectableObject*, DIRECTIONS>& Neighbours(SelectableObject& slot);
    static Vec2 Push(int direction);

    Slots _among;
    std::map<SelectableObject*, std::array<SelectableObject*, DIRECTIONS>> _neighbours;
};
