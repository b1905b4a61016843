#pragma once

#include "minigames/MinigameElementButton.h"
#include "world/paths/Dir.h"

constexpr Dir Clockwise(Dir dir) { return DIRS[(static_cast<int>(dir) + 1) % DIR_COUNT]; }

// Whether a piece that points there fits. Without a list all do; a straight piece lists two opposite directions.
bool FitsPath(const std::vector<Dir>& correctDirections, Dir direction);

// A piece of a path, which a press turns. As drawn it points north.
class BuildPathElement : public MinigameElementButton {
public:
    void SetStableRotation(Dir direction);
    void Rotate();  // a quarter turn clockwise
    void RestartElement() { SetStableRotation(initialDirection); }
    bool IsCorrect() const { return FitsPath(correctDirections, currentDirection); }
    bool IsOnPath() const { return !correctDirections.empty(); }
    bool IsFilled() const { return _isFilled; }
    void SetFilled(bool filled, float delay);

    std::vector<Dir> correctDirections;
    Dir currentDirection = Dir::N;
    Dir initialDirection = Dir::N;  // at the start of this launch
    Ref<Object> filling;            // what flows in it, seen while it is reached; may be none

    static void Describe(Class<BuildPathElement>& table);

private:
    bool _isFilled = false;
};
