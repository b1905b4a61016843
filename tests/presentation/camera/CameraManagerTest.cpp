/*
 * Checks the gameplay camera in an opened place, from fitting the view to the window to moving it
 * for a scene. Tests set a window size or ask the camera manager for a calculation or a move, then
 * compare the visible rect in world units. Moves run on game time, so the tests step the clock to
 * reach their middle and end.
 */
#include "presentation/camera/CameraManager.h"

#include "engine/base/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "level/timeline/Timeline.h"
#include "presentation/hud/BoosterObject.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"

namespace {

class CameraManagerTest : public PlaceTest {
protected:
    static Rect View() { return M::CM()->gameplayCamera->View(); }
    // The inner rect is held if cutting it with the outer one leaves its size as it was, give or
    // take .02.
    static bool Holds(Rect outer, Rect inner) {
        return (outer.Intersection(inner).Size() - inner.Size()).Length() < .02f;
    }
};

TEST_F(CameraManagerTest, AtEveryShapeTheStageIsFreeAndTheBackdropFillsTheScreen) {
    constexpr Rect STAGE{{-8.4f, -5.4f}, {8.4f, 4.6f}}, BACKDROP = Rect::Around({}, {27.6f, 15.36f});
    Open();
    StepSeconds(1);
    const IngameMenu& menu = *M::UI()->gamePlayMenu;
    // At a height of 900 this runs from 4:3 (1200) to 2.4 (2160) in steps of 15 pixels, so shapes
    // between the entries of a table are tested as well.
    for (int width = 1200; width <= 2160; width += 15) {
        SCOPED_TRACE(width);
        Screen::SetSize(width, 900);
        M::CM()->InitCutsceneCalculation(true);
        EXPECT_TRUE(Holds(View(), STAGE) && Holds(BACKDROP, View()));

        M::CM()->InitIngameCalculation(true);
        // Where the HUD stands off its anchor, a second passes before the bounds are compared; at
        // the other shapes the loop need not wait.
        if (menu.currentHUD->object->AnchoredPosition() != Vec2{}) StepSeconds(1);
        EXPECT_TRUE(Holds(View(), STAGE) && Holds(BACKDROP, View()));
        for (const Object* part : {menu.currentHUD->object, menu.objectives->object, menu.boosterObject->object})
            EXPECT_FALSE(part->WorldBounds().Overlaps(STAGE)) << part->name;
        EXPECT_FALSE(menu.boosterObject->object->WorldBounds().Overlaps(menu.currentHUD->object->WorldBounds()));
    }
}

TEST_F(CameraManagerTest, BeyondTheShapesOfItsTableThePictureKeepsToThem) {
    Open();
    // Too narrow a window keeps its width and loses height, 1080 * 3 / 4 = 810. Too wide a one
    // keeps its height and loses width, 1080 * 2.4 = 2592.
    constexpr std::pair<Vec2, Vec2> CASES[] = {{{1080, 1920}, {1080, 810}},
                                               {{1280, 1024}, {1280, 960}},
                                               {{3440, 1440}, {3440, 1440}},
                                               {{3840, 1080}, {2592, 1080}}};
    for (const auto& [screen, picture] : CASES) {
        Screen::SetSize(screen.x, screen.y);
        EXPECT_EQ(Screen::Size(), picture);
    }
}

TEST_F(CameraManagerTest, AMoveIsLinearWaitsInAPauseAndKeepsBelowTheUpperLimit) {
    Open();
    const Rect fitted = View();
    M::CM()->MoveSceneCamera({2, 0}, .5f, 2);
    // Half of the two seconds: the centre has gone 1 of 2 units, and the height is halfway between
    // 1 and .5 of the fitted one.
    StepSeconds(1);
    EXPECT_NEAR(View().Center().x, fitted.Center().x + 1, .02);
    EXPECT_NEAR(View().Height(), fitted.Height() * .75f, .06);

    Time::SetScale(0);
    StepSeconds(2);
    EXPECT_TRUE(M::CM()->IsMoving());
    Time::SetScale(1);
    StepSeconds(1.1);
    EXPECT_FALSE(M::CM()->IsMoving());
    EXPECT_NEAR(View().Height(), fitted.Height() / 2, 1e-4);

    // A negative duration moves the camera at once. The target of 20 is far too high, so the view
    // stops with its top at 7.68, half the backdrop's height of 15.36.
    M::CM()->MoveSceneCamera({0, 20}, 1, -1);
    EXPECT_NEAR(View().max.y, 7.68, 1e-4);
}

TEST_F(CameraManagerTest, NoCallbackIsLostToAnotherMoveOrAResize) {
    Open();
    std::string heard;
    M::CM()->MoveSceneCamera({1, 0}, 1, 5, [&] { heard += "cut short, "; });
    // Replacing the first move calls its callback, which is why "cut short" is heard before
    // "second".
    M::CM()->MoveSceneCamera({2, 0}, 1, 1, [&] {
        heard += "second, ";
        M::CM()->MoveSceneCamera({}, 1, 1, [&] { heard += "chained"; });
    });
    StepSeconds(.5);
    Screen::SetSize(1024, 768);
    StepSeconds(1);
    EXPECT_EQ(heard, "cut short, second, ");
    // The chained move began when the second ended, about 1 second in, so it still runs at 1.5 and
    // is over at 2.1.
    EXPECT_TRUE(M::CM()->IsMoving());
    StepSeconds(.6);
    EXPECT_EQ(heard, "cut short, second, chained");
}

TEST_F(CameraManagerTest, APlaceOverridesOnlyItsOwnTablesAndOnlyWhileItIsActive) {
    things = R"({"name": "CloseUp", "LocationCameraConfig": {"overrideGlobalGameplayAspect": true,
                 "maxGameplayAspect": {"aspectX": 5, "aspectY": 3, "cameraSize": 3}}})";
    Open();
    // The camera size is half the height, so the place's 3 gives 6. The menu has its own table,
    // which this place does not override.
    EXPECT_FLOAT_EQ(View().Height(), 6);
    M::CM()->InitMenuCalculation(true);
    EXPECT_FLOAT_EQ(View().Height(), 11.52f);

    M::CM()->InitIngameCalculation(true);
    At("CloseUp").SetActive(false);
    // Switching the place off is followed by this call, which fits the view by the common table
    // again.
    M::CM()->ApplyNewLocalConfig(false);
    EXPECT_GT(View().Height(), 10);
}

TEST_F(CameraManagerTest, AMinimisedWindowKeepsTheViewAndWithoutAScriptItGlides) {
    Open();
    const Rect fitted = View();
    // A height of 0 gives no usable aspect, so the last view must stay even when a new fit is
    // asked for.
    Screen::SetSize(1280, 0);
    Step(2);
    M::CM()->ApplyNewLocalConfig(true);
    EXPECT_FLOAT_EQ(M::CM()->gameplayCamera->halfHeight * 2, fitted.Height());
    Screen::SetSize(1280, 720);

    M::LM()->currentTimeline->Destroy();
    M::CM()->InitCutsceneCalculation(false);
    EXPECT_TRUE(M::CM()->IsMoving());
}

}  // namespace
