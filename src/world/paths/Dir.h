#pragma once

// The four ways in which people face and nodes are linked. North is up on the screen, east to the right.
enum class Dir { N, E, S, W };

constexpr int DIR_COUNT = 4;
constexpr Dir DIRS[DIR_COUNT] = {Dir::N, Dir::E, Dir::S, Dir::W};

constexpr Dir Opposite(Dir dir) { return DIRS[(static_cast<int>(dir) + DIR_COUNT / 2) % DIR_COUNT]; }
constexpr bool IsHorizontal(Dir dir) { return dir == Dir::E || dir == Dir::W; }

// By the longer of the two offsets. Equal ones give north or south, and none at all south.
constexpr Dir DirOf(float dx, float dy) {
    if (dx * dx > dy * dy) return dx > 0 ? Dir::E : Dir::W;
    return dy > 0 ? Dir::N : Dir::S;
}
