#pragma once

#include "ui/MenuBackground.h"

// What lies behind the map menu. It starts the `MapManager` beside it.
class LevelMenuBackground : public MenuBackground {
public:
    void Init(ContentType sourceContent) override;
};
