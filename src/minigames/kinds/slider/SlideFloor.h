#pragma once

#include <string>
#include <vector>

enum class SliderDirection { Up, Down, Left, Right };

struct SlideCell {
    int column = 0, line = 0;  // from the upper left

    bool operator==(const SlideCell&) const = default;
};

// Where a push ends.
struct Slide {
    enum class End { Stopped, Home, Lost };  // before an obstacle, on the target, off the floor

    End end = End::Stopped;
    SlideCell cell;      // where it comes to rest; when it is lost, the last of the floor
    SlideCell obstacle;  // that has stopped it
};

// The floor of a sliding puzzle as a map, with a text for each line from back to front.
class SlideFloor {
public:
    static constexpr char START = '@', TARGET = 'X', STONE = 'o', WALL = '#', CRUSHABLE = '+', FREE = '.';

    SlideFloor() = default;
    explicit SlideFloor(std::vector<std::string> lines) : _lines(std::move(lines)) {}

    int Columns() const { return _lines.empty() ? 0 : static_cast<int>(_lines.front().size()); }
    int Lines() const { return static_cast<int>(_lines.size()); }
    bool Has(SlideCell cell) const;
    char At(SlideCell cell) const { return Has(cell) ? _lines[cell.line][cell.column] : FREE; }
    SlideCell Find(char kind) const;  // the first; the upper left cell when there is none
    void Clear(SlideCell cell) { _lines[cell.line][cell.column] = FREE; }
    void ClearAll(char kind);

    Slide Push(SlideCell from, SliderDirection direction) const;

private:
    bool Blocks(SlideCell cell) const;

    std::vector<std::string> _lines;
};

SlideCell Neighbour(SlideCell cell, SliderDirection direction);
