#pragma once

#include "engine/scene/Component.h"

// One look of the map, such as a season. Its object bears the name by which the Levels worksheet calls for it, holds
// its pictures, and is inactive while it is not seen.
class LevelMenuEnvironment : public Component {
public:
    void Fade(bool fadeIn, float seconds);  // from wherever it is now; `seconds` are those of the whole way
    void StopFading() { _fade.Stop(); }

    float enviroWheelRotation = 0;  // degrees at which the wheel shows it

    static void Describe(Class<LevelMenuEnvironment>& table);

private:
    Routine FadeTo(float alpha, float seconds);

    RoutineHandle _fade;
};
