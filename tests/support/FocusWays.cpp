/*
 * Answers the same questions as a plain search over the stick's eight directions, but for a fixed
 * set of slots and with the neighbours remembered. WaysFrom spreads out breadth first from the
 * start and gets the neighbours from the map, which Neighbours fills at the first request. Several
 * questions to one object therefore share the work, but slots that move or change in between call
 * for a new object.
 */
#include "support/FocusWays.h"

#include "core/M.h"
#include "input/FocusCone.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "ui/InputView.h"

FocusWays::Slots FocusWays::Candidates() {
    Slots all;
    for (SelectableObject* slot : M::IN()->CurrentView()->GetAllSelectableObjects())
        if (slot && slot->CanBeSelected()) all.push_back(slot);
    return all;
}

FocusWays FocusWays::PastOthers(SelectableObject& start) {
    Slots free = Candidates();
    // The start is kept even when occupied, since its own player has it in focus.
    std::erase_if(free, [&](const SelectableObject* slot) { return slot != &start && M::IN()->CheckIfOccupy(slot); });
    return FocusWays(free);
}

FocusWays::Slots FocusWays::Reachable(SelectableObject& start) {
    Slots reached;
    for (const Way& way : WaysFrom(start)) reached.push_back(way.end);
    return reached;
}

Vec2 FocusWays::FirstPush(SelectableObject& start, const SelectableObject& goal) {
    // The start's own entry has -1, so asking the way to the start gives no push.
    for (const Way& way : WaysFrom(start))
        if (way.end == &goal && way.firstPush >= 0) return Push(way.firstPush);
    return {};
}

Vec2 FocusWays::Aside(SelectableObject& start) {
    const std::vector<Way> ways = WaysFrom(start);
    // The second entry can come just from the start's own neighbours, which are entered before
    // those of other slots.
    return ways.size() > 1 ? Push(ways[1].firstPush) : Vec2{};
}

std::vector<FocusWays::Way> FocusWays::WaysFrom(SelectableObject& start) {
    std::vector<Way> ways{{&start, -1}};
    for (size_t next = 0; next < ways.size(); ++next) {
        // The reference stays valid while the list of ways grows, as it points into the map and
        // not into the list.
        const auto& neighbours = Neighbours(*ways[next].end);
        for (int direction = 0; direction < DIRECTIONS; ++direction)
            if (neighbours[direction] && !std::ranges::count(ways, neighbours[direction], &Way::end))
                ways.push_back({neighbours[direction], next == 0 ? direction : ways[next].firstPush});
    }
    return ways;
}

const std::array<SelectableObject*, FocusWays::DIRECTIONS>& FocusWays::Neighbours(SelectableObject& slot) {
    // A new entry starts with eight null pointers, and a direction that the slot uses itself, or
    // that leads nowhere, stays null. For a known slot isNew is false and the loop does not run.
    const auto [entry, isNew] = _neighbours.try_emplace(&slot);
    for (int direction = 0; isNew && direction < DIRECTIONS; ++direction) {
        const auto name = static_cast<AxisDirection>(direction + 1);
        const bool usesItUp = slot.TryHandleDirection(name, AxisDirection::None, ActionButtonEventType::None);
        if (!usesItUp)
            entry->second[direction] = FocusCone::FindNext(*M::IN()->CurrentView(), slot, Push(direction), _among);
    }
    return entry->second;
}

Vec2 FocusWays::Push(int direction) {
    const float clockwise = direction * 45 * RADIANS_PER_DEGREE;
    return {std::sin(clockwise), std::cos(clockwise)};
}
