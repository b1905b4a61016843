/*
 * Works out slides on a map of text without changing it. Push goes from cell to cell with
 * Neighbour until the floor ends, an obstacle comes next or the target is reached.
 */
#include "minigames/kinds/slider/SlideFloor.h"

SlideCell Neighbour(SlideCell cell, SliderDirection direction) {
    switch (direction) {
        case SliderDirection::Up:
            return {cell.column, cell.line - 1};
        case SliderDirection::Down:
            return {cell.column, cell.line + 1};
        case SliderDirection::Left:
            return {cell.column - 1, cell.line};
        case SliderDirection::Right:
            return {cell.column + 1, cell.line};
    }
    return cell;
}

bool SlideFloor::Has(SlideCell cell) const {
    // The line is checked before it is used as an index. Each line has its own length, so a short
    // one ends the floor earlier.
    return cell.line >= 0 && cell.line < Lines() && cell.column >= 0 &&
           cell.column < static_cast<int>(_lines[cell.line].size());
}

SlideCell SlideFloor::Find(char kind) const {
    for (int line = 0; line < Lines(); ++line)
        if (const size_t column = _lines[line].find(kind); column != std::string::npos)
            return {static_cast<int>(column), line};
    return {};
}

void SlideFloor::ClearAll(char kind) {
    for (std::string& line : _lines) std::ranges::replace(line, kind, FREE);
}

bool SlideFloor::Blocks(SlideCell cell) const {
    const char kind = At(cell);
    return kind == STONE || kind == WALL || kind == CRUSHABLE;
}

Slide SlideFloor::Push(SlideCell from, SliderDirection direction) const {
    for (SlideCell cell = from;;) {
        const SlideCell next = Neighbour(cell, direction);
        // Has to come before Blocks, since At gives FREE outside the map and the slide would never
        // end. On "@..o", a push to the right from column 0 stops at column 2, with column 3 as
        // the obstacle.
        if (!Has(next)) return {Slide::End::Lost, cell, next};
        if (Blocks(next)) return {Slide::End::Stopped, cell, next};
        cell = next;
        if (At(cell) == TARGET) return {Slide::End::Home, cell, cell};
    }
}
