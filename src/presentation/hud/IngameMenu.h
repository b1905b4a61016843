#pragma once

#include "ui/Menu.h"

class HUD;

// The menu over levels and cutscenes.
class IngameMenu : public Menu {
public:
    Ref<HUD> hudHorizontal, hudVertical, currentHUD;

protected:
    void InitCamera() override {}  // the level sees to it
};
