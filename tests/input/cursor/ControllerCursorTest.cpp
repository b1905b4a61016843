#include "input/cursor/ControllerCursor.h"

#include "core/config/MainConfig.h"
#include "engine/graphics/Camera.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/Canvas.h"
#include "input/ClickCallback.h"
#include "input/InputManager.h"
#include "minigames/MinigamePopup.h"
#include "presentation/camera/CameraManager.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"
#include "ui/popups/SettingsPopup.h"
#include "world/operatives/Operative.h"
#include "world/stations/OperativeTarget.h"

namespace {

class ControllerCursorTest : public PlaceTest {
protected:
    void SetUp() override {
        Open();
        MainManager::Config->useController = true;
        M::EM()->OperativeTargetAdded.Subscribe(
            &listener, [this](OperativeTarget* station, Operative*) { heard += station->object->name + " "; });
    }

    static ControllerCursor& Cursor() { return *M::IN()->controllerCursor; }

    void Push(std::string_view action) {
        ScriptedDevice::SetAction(0, action, 1);
        Step(3);
        ScriptedDevice::SetAction(0, action, 0);
        Step(2);
    }

    std::string heard;
};

TEST_F(ControllerCursorTest, WhileTheBumperIsHeldTheStickMovesAPointerThatClicksTheWorld) {
    ScriptedDevice::SetAction(0, "Show Cursor", 1);
    Step(2);
    ASSERT_TRUE(Cursor().IsActive() && Canvas::Of(*Cursor().object)->IsShown());
    const float before = Cursor().object->Position().x;
    ScriptedDevice::SetAction(0, "Move Horizontal", 1);
    StepSeconds(.5f);
    EXPECT_NEAR(Cursor().object->Position().x - before, Cursor().speed / 2, .3f);
    StepSeconds(9);
    EXPECT_LE(Cursor().object->Position().x, Camera::Main()->View().max.x);
    ScriptedDevice::SetAction(0, "Move Horizontal", 0);

    Cursor().SetPosition(Part<Collider>("Tea").Bounds().Center());
    Push("Action Right");
    EXPECT_EQ(heard, "Tea ");
    ScriptedDevice::SetAction(0, "Show Cursor", 0);
    Step(2);
    EXPECT_FALSE(Cursor().IsActive());
}

TEST_F(ControllerCursorTest, WhatTheCursorIsMeantForTakesThePressBeforeAnyStation) {
    LoadScene(R"([{"name": "Pin", "BoxCollider": {"size": [0.2, 0.2]}, "ClickCallback": {}, "CursorReceiver": {}}])");
    At<ClickCallback>("Pin").AddAction(ActionButtonEventType::ButtonDown, &listener, [this] { heard += "Pin "; });
    const Vec2 tea = Part<Collider>("Tea").Bounds().Center();
    ScriptedDevice::SetAction(0, "Show Cursor", 1);
    Step(2);
    for (const auto& [distance, reached] : {std::pair(.35f, "Pin "), {.45f, "Tea "}}) {
        At("Pin").SetPosition({tea + Vec2{distance, 0}, 0});
        Cursor().SetPosition(tea);
        Step(2);
        Push("Action Right");
        EXPECT_EQ(std::exchange(heard, ""), reached) << distance;
    }
    At("Pin").SetPosition({tea, 0});
    Part<Collider>("Pin").SetEnabled(false);
    Step(2);
    Push("Action Right");
    EXPECT_EQ(heard, "Tea ");
}

TEST_F(ControllerCursorTest, OnlyALostControllerThatIsPlayedWithPausesTheLevel) {
    for (const int player : {0, 1}) ScriptedDevice::PlugController(player);
    Push("Move Horizontal");
    ScriptedDevice::UnplugController(1);
    Step(2);
    EXPECT_FALSE(M::MM()->IsPaused()) << "it lay about";
    ScriptedDevice::Click({5, 5});
    Step(3);
    ScriptedDevice::UnplugController(0);
    Step(2);
    EXPECT_FALSE(M::MM()->IsPaused()) << "the mouse came last";
    ScriptedDevice::PlugController(0);
    Push("Move Horizontal");
    ScriptedDevice::UnplugController(0);
    Step(2);
    EXPECT_TRUE(M::MM()->IsPaused());
}

TEST_F(ControllerCursorTest, InAMinigameTheStickPointsAtOnceAndAHandOnTheMousePutsItAway) {
    LoadScene(R"([{"name": "Shell", "layer": "Minigame", "BoxCollider": {"size": [1, 1]}, "ClickCallback": {}}])");
    MinigamePopup& frame = *M::UI()->minigamePopup1024x768;
    frame.Open({});
    StepSeconds(1);
    EXPECT_TRUE(Cursor().IsActive());
    At("Shell").SetPosition({frame.PointerPosition(), 0});
    std::string presses;
    const std::pair<ActionButtonEventType, std::string> events[] = {{ActionButtonEventType::ButtonDown, "down "},
                                                                    {ActionButtonEventType::ButtonUp, "up "}};
    for (const auto& [event, name] : events)
        At<ClickCallback>("Shell").AddAction(event, &listener, [&presses, text = name] { presses += text; });

    Push("Action Right");
    EXPECT_EQ(presses, "down up ");

    M::UI()->settingsPopup->Open();
    StepSeconds(1);
    M::UI()->settingsPopup->Close();
    StepSeconds(1);
    Push("Action Right");
    EXPECT_EQ(presses, "down up down up ") << "after a pause";

    ScriptedDevice::MoveMouse({10, 10});
    Step(2);
    EXPECT_FALSE(Cursor().IsActive());
    Push("Move Vertical");
    EXPECT_TRUE(Cursor().IsActive());
    frame.CloseWithoutCallback();
    EXPECT_FALSE(Cursor().IsActive());
}

}  // namespace
