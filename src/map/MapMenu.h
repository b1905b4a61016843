#pragma once

#include "ui/Menu.h"

namespace Root {
class Text;
}

// The menu over the map. It offers the player's current level.
class MapMenu : public Menu {
public:
    void Init() override;

    Ref<Root::Text> placeName, levelName;

    static void Describe(Class<MapMenu>& table);
};
