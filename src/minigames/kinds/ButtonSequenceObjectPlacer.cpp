#include "minigames/kinds/ButtonSequenceObjectPlacer.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/base/Random.h"

ButtonSequenceObjectPlacer::ButtonSequenceObjectPlacer(int objectsToSpawnCount, Vec2 playfieldSize)
    : objectsToSpawnCount(objectsToSpawnCount) {
    const float side = std::sqrt(2.f * objectsToSpawnCount);
    columns = std::max(1, static_cast<int>(std::ceil(side)));
    rows = std::max(1, static_cast<int>(std::floor(side)));
    chunk = {playfieldSize.x / columns, playfieldSize.y / rows};
}

Vec2 ButtonSequenceObjectPlacer::GetChunkPlace(int chunkNumber) const {
    return {(chunkNumber % columns - (columns - 1) / 2.f) * chunk.x,
            (chunkNumber / columns - (rows - 1) / 2.f) * chunk.y};
}

std::vector<Vec2> ButtonSequenceObjectPlacer::GetPositionsToPlace(Vec2 buttonSize) const {
    std::vector<int> free(columns * rows);
    std::iota(free.begin(), free.end(), 0);
    const Vec2 play = {std::max(chunk.x - buttonSize.x, 0.f) / 2, std::max(chunk.y - buttonSize.y, 0.f) / 2};

    std::vector<Vec2> places;
    while (std::ssize(places) < objectsToSpawnCount) {
        const auto drawn = free.begin() + Random::Int(0, static_cast<int>(free.size()));
        places.push_back(GetChunkPlace(*drawn) + Vec2{Random::Range(-play.x, play.x), Random::Range(-play.y, play.y)});
        free.erase(drawn);
    }
    return places;
}
