#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Root {

// The root of a location scene; its object's name begins with the location's number and "_". A location that is
// opened by itself (`--scene 1_cafe --debug`) starts the game in one of its levels.
class Root : public Component {
public:
    enum class Difficulty { Easy, Medium, Hard, Replayable };

    int debugPlayLevelNumber = 0;
    std::string debugPlayLevelLetter;
    Difficulty debugPlayLevelDifficulty = Difficulty::Easy;

    static void Describe(Class<Root>& table);

protected:
    void OnCreated() override;
};

}  // namespace Root
