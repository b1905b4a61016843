#pragma once

#include "engine/graphics/Screen.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/IngameMenu.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"

// A level in the yard, seen through its display.
class DisplayTest : public PlaceTest {
protected:
    static IngameMenu& LevelMenu() { return *M::UI()->gamePlayMenu; }
    static HUD& Hud() { return *LevelMenu().currentHUD; }

    // From the wide screen of all tests to one that has the HUD at the bottom.
    void NarrowTheScreen() {
        Screen::SetSize(1024, 768);
        Step();
        ASSERT_EQ(&Hud(), LevelMenu().hudHorizontal.Get());
    }
};
