#include "minigames/kinds/ButtonSequenceGrid.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/base/Random.h"

ButtonSequenceGrid::ButtonSequenceGrid(int buttons, Vec2 fieldSize) {
    const float side = std::sqrt(2.f * buttons);
    columns = std::max(1, static_cast<int>(std::ceil(side)));
    rows = std::max(1, static_cast<int>(std::floor(side)));
    chunk = {fieldSize.x / columns, fieldSize.y / rows};
}

std::vector<Vec2> ButtonSequenceGrid::Scatter(int buttons, Vec2 buttonSize) const {
    std::vector<int> free(columns * rows);
    std::iota(free.begin(), free.end(), 0);
    const Vec2 play = {std::max(chunk.x - buttonSize.x, 0.f) / 2, std::max(chunk.y - buttonSize.y, 0.f) / 2};

    std::vector<Vec2> spots;
    while (std::ssize(spots) < buttons) {
        const auto drawn = free.begin() + Random::Int(0, static_cast<int>(free.size()));
        const Vec2 cell(*drawn % columns - (columns - 1) / 2.f, *drawn / columns - (rows - 1) / 2.f);
        free.erase(drawn);
        spots.push_back(
            {cell.x * chunk.x + Random::Range(-play.x, play.x), cell.y * chunk.y + Random::Range(-play.y, play.y)});
    }
    return spots;
}
