/*
 * Works out which pushes of the stick lead from one selectable object to another. WaysFrom
 * searches breadth first, asking Neighbour for the eight directions of each slot it reaches, and
 * remembers the push that began the way. FirstPush and Aside search among the slots that others do
 * not occupy, Reachable among those it is given.
 */
#include "support/FocusWay.h"

#include <map>

#include "core/M.h"
#include "input/FocusCone.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "ui/InputView.h"

namespace {

using Slots = std::vector<SelectableObject*>;

// The slot itself may use the push up, as a slider does.
SelectableObject* Neighbour(SelectableObject& slot, int direction, const Slots& all) {
    // Directions 0 to 7 stand for the enum values 1 to 8.
    const auto name = static_cast<AxisDirection>(direction + 1);
    if (slot.TryHandleDirection(name, AxisDirection::None, ActionButtonEventType::None)) return nullptr;
    return FocusCone::FindNext(*M::IN()->CurrentView(), slot, FocusWay::Push(direction), all);
}

// Each that can be reached, with the first push of its way, the nearest first.
std::vector<std::pair<SelectableObject*, int>> WaysFrom(SelectableObject& start, const Slots& all) {
    std::vector<std::pair<SelectableObject*, int>> ways{{&start, -1}};
    // The list is queue and record of visits in one. It grows inside the loop, so it is read by
    // index; a reference into it could be left dangling.
    for (size_t next = 0; next < ways.size(); ++next) {
        for (int direction = 0; direction < FocusWay::DIRECTIONS; ++direction) {
            SelectableObject* const neighbour = Neighbour(*ways[next].first, direction, all);
            // Later slots inherit the push: if 2 leads from the start to A and 0 from A to B, B is
            // stored with 2.
            const int first = next == 0 ? direction : ways[next].second;
            if (neighbour && !std::ranges::count(ways, neighbour, [](const auto& way) { return way.first; }))
                ways.emplace_back(neighbour, first);
        }
    }
    return ways;
}

Slots FreeFor(const SelectableObject& start) {
    Slots free = FocusWay::Candidates();
    // The start stays in although it may be occupied, namely by the one whose way is sought.
    std::erase_if(free, [&](const SelectableObject* slot) { return slot != &start && M::IN()->CheckIfOccupy(slot); });
    return free;
}

}  // namespace

Vec2 FocusWay::Push(int direction) {
    const float clockwise = direction * 45 * RADIANS_PER_DEGREE;
    // 0 gives (0, 1), up; 2 is 90 degrees and gives (1, 0), right.
    return {std::sin(clockwise), std::cos(clockwise)};
}

Slots FocusWay::Candidates() {
    Slots all;
    for (SelectableObject* slot : M::IN()->CurrentView()->GetAllSelectableObjects())
        if (slot && slot->CanBeSelected()) all.push_back(slot);
    return all;
}

Slots FocusWay::Reachable(SelectableObject& start, const Slots& all) {
    Slots reached;
    for (const auto& [slot, first] : WaysFrom(start, all)) reached.push_back(slot);
    return reached;
}

Vec2 FocusWay::FirstPush(SelectableObject& start, const SelectableObject& goal) {
    // A goal that is the start itself has the push -1 and so gives the zero vector, as an
    // unreachable one does.
    for (const auto& [slot, first] : WaysFrom(start, FreeFor(start)))
        if (slot == &goal && first >= 0) return Push(first);
    return {};
}

Vec2 FocusWay::Aside(SelectableObject& start) {
    const auto ways = WaysFrom(start, FreeFor(start));
    // Entry 0 is the start. Entry 1, if there is one, is a direct neighbour, found with the lowest
    // direction that has any.
    return ways.size() > 1 ? Push(ways[1].second) : Vec2{};
}
