#pragma once

#include <vector>

#include "engine/base/Math.h"

// Where the buttons of a sequence lie: each in a chunk of its own of a grid over the field, chosen by chance.
struct ButtonSequenceObjectPlacer {
    ButtonSequenceObjectPlacer(int objectsToSpawnCount, Vec2 playfieldSize);

    // From the field's middle; buttons of that size never overlap.
    std::vector<Vec2> GetPositionsToPlace(Vec2 buttonSize) const;
    Vec2 GetChunkPlace(int chunkNumber) const;  // its middle

    int objectsToSpawnCount;
    int columns, rows;  // about two chunks for each button
    Vec2 chunk;
};
