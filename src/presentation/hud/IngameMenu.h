#pragma once

#include "ui/Menu.h"

class HUD;
class ObjectivesUI;
namespace Root {
class Text;
}

// The menu over levels and cutscenes.
class IngameMenu : public Menu {
public:
    void Init() override;

    Ref<HUD> hudHorizontal, hudVertical, currentHUD;
    Ref<ObjectivesUI> objectives, ingameBriefing;  // of the side objective, and of the script's own
    Ref<Root::Text> placeName;

    static void Describe(Class<IngameMenu>& table);

protected:
    void InitCamera() override {}  // the level sees to it
};
