#pragma once

#include "engine/scene/Component.h"

// Something that the player can reach over many levels.
class Achievement : public Component {
public:
    void Load();  // from the selected slot
    virtual void Score(int score, bool showPopup);

    std::string type;   // its key in the profile
    std::string title;  // a text id
    int counter = 0;
    bool seen = false;

    static void Describe(Class<Achievement>& table);
};
