#include "input/PlayerController.h"

#include "engine/graphics/Camera.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/Canvas.h"
#include "input/ButtonBlocker.h"
#include "input/ClickCallback.h"
#include "input/InputManager.h"
#include "minigames/MinigamePopup.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "presentation/camera/CameraManager.h"
#include "support/PlaceTest.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"
#include "ui/menus/LoadingMenu.h"
#include "ui/popups/LanguagePopup.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/stations/OperativeTarget.h"

namespace {

class PlayerControllerTest : public PlaceTest {
protected:
    // "Bell" and "Gong" tell of their presses and releases.
    void OpenWithBells(std::string_view rows = {}) {
        things = R"({"name": "Bell", "position": [0, 20], "BoxCollider": {}, "ClickCallback": {}},
                    {"name": "Gong", "position": [3, 20], "BoxCollider": {}, "ClickCallback": {"gameplayOnly": true}})";
        Open(rows);
        for (const std::string name : {"Bell", "Gong"}) {
            auto& callback = At<ClickCallback>(name);
            callback.AddAction(ActionButtonEventType::ButtonDown, &listener, [=, this] { heard += name + " down "; });
            callback.AddAction(ActionButtonEventType::ButtonUp, &listener, [=, this] { heard += name + " up "; });
        }
        M::EM()->OperativeTargetAdded.Subscribe(
            &listener, [this](OperativeTarget* station, Operative*) { heard += station->object->name + " "; });
    }

    // Both answer what has been heard since the last time.
    std::string ClickAt(Vec2 world) {
        ScriptedDevice::Click(Camera::Main()->WorldToScreen(world));
        Step(3);
        return std::exchange(heard, "");
    }
    std::string Click(std::string_view name) { return ClickAt(Part<Collider>(name).Bounds().Center()); }

    static Ref<Bubble> Say() {
        return M::UI()->bubbleCanvas->ShowStoryBubble(nullptr, "Listen.", BubbleType::Simple, TipType::Simple, false,
                                                      false);
    }

    std::string heard;
};

TEST_F(PlayerControllerTest, ATapReachesWhatIsNearButStationsOnlyWhileControlIsAllowed) {
    OpenWithBells();
    EXPECT_EQ(Click("Tea"), "Tea ");
    EXPECT_EQ(ClickAt({.75f, 20}), "Bell down Bell up ");
    EXPECT_EQ(ClickAt({.85f, 20}), "");
    EXPECT_EQ(Click("Gong"), "Gong down Gong up ");

    M::IN()->controlAllowed = false;
    EXPECT_EQ(Click("Tea") + Click("Gong") + Click("Bell"), "Bell down Bell up ");
    At("Bell").layer = Layer::Accessors;
    EXPECT_EQ(Click("Bell"), "");
}

TEST_F(PlayerControllerTest, OfTwoStationsUnderTheFingerTheOneThatAnOrderNeedsWins) {
    OpenWithBells("ORDER | Baker | Tea | Table1 | 3");
    At("Tea").SetPosition({-3, 25, 0});
    const Rect tea = Part<Collider>("Tea").Bounds();
    At("Bun").SetPosition({-3 + tea.Width() + .1f, 25, 0});
    const Vec2 justOnBun{Part<Collider>("Bun").Bounds().min.x + .05f, tea.Center().y};
    EXPECT_EQ(ClickAt(justOnBun), "Bun ");

    const Customer& guest = AwaitOrderAt("Table1");
    StepSeconds(1);
    EXPECT_EQ(ClickAt(justOnBun), "Tea ");
    const std::string table = Part<OperativeTarget>("Table1").object->name;
    EXPECT_EQ(ClickAt(guest.GetBubble()->object->Get<Collider>()->Bounds().Center()), table + " ");
}

TEST_F(PlayerControllerTest, APopupGoesBeforeAStoryBubbleAndThatBeforeTheWorld) {
    OpenWithBells();
    const Ref<Bubble> line = Say();
    M::UI()->languagePopup->Open();
    EXPECT_EQ(Click("Bell"), "");
    EXPECT_NE(line, nullptr);
    M::UI()->languagePopup->Return();
    StepSeconds(1);

    EXPECT_EQ(Click("Tea"), "");
    EXPECT_EQ(line, nullptr);
    EXPECT_FALSE(M::UI()->clickToContinuePopup->IsListed());
    EXPECT_EQ(Click("Tea"), "Tea ");
}

TEST_F(PlayerControllerTest, UnderATutorialLinesCanBeReadOnAndOnlyItsObjectCanBeTapped) {
    OpenWithBells();
    M::IN()->SetTutorialBlockActive(true);
    const Ref<Bubble> line = Say();
    EXPECT_EQ(Click("Bell") + Click("Tea"), "");
    EXPECT_EQ(line, nullptr);

    M::IN()->SetTutorialAction(&At("Bell"), [this] { heard += "action "; });
    EXPECT_EQ(Click("Tea"), "");
    EXPECT_EQ(Click("Bell"), "Bell down action ");
    M::IN()->SetTutorialAction(nullptr, [this] { heard += "any "; });
    EXPECT_EQ(Click("Tea"), "any ");
}

TEST_F(PlayerControllerTest, AHintOfTheScriptEndsWithATapOnItsStationWhichAlsoCounts) {
    OpenWithBells("TUTORIAL_HINT | Mara | | Tea | 1 | | Tap the tea");
    Await("the hint", [] { return M::IN()->GetTutorialBlocker().object != nullptr; });
    EXPECT_EQ(Click("Bun"), "");
    EXPECT_EQ(Click("Tea"), "Tea ");
    EXPECT_EQ(Click("Bun"), "Bun ");
}

TEST_F(PlayerControllerTest, WhileAMinigameHasTheInputATapGoesIntoItsWorldAndNowhereElse) {
    OpenWithBells();
    MinigamePopup& frame = *M::UI()->minigamePopup1024x768;
    const Vec2 middle = M::UI()->GetMinigamePopupCamera(frame)->View().Center();
    At("Gong").layer = Layer::Minigame;
    At("Gong").SetPosition({middle, 0});

    frame.Open({});
    StepSeconds(.5);
    EXPECT_EQ(Click("Bell"), "");
    EXPECT_EQ(ClickAt(At("MinigamePopup/Window/Picture").WorldBounds().Center()), "Gong down Gong up ");
    EXPECT_LT((At<ClickCallback>("Gong").eventPosition - middle).Length(), .05);
    frame.CloseWithoutCallback();
    StepSeconds(.5);
    EXPECT_EQ(Click("Bell"), "Bell down Bell up ");
}

TEST_F(PlayerControllerTest, InAMinigameWhoIsPressedHearsOfTheReleaseAndNobodyOfAnEarlierPress) {
    OpenWithBells();
    MinigamePopup& frame = *M::UI()->minigamePopup1024x768;
    At("Gong").layer = Layer::Minigame;
    At("Gong").SetPosition(M::UI()->GetMinigamePopupCamera(frame)->object->Position());
    const auto release = [&] {
        ScriptedDevice::ReleaseMouse();
        Step(3);
        return std::exchange(heard, "");
    };

    ScriptedDevice::MoveMouse(Screen::Size() / 2);
    ScriptedDevice::PressMouse();
    Step(3);
    heard.clear();
    frame.Open({});
    StepSeconds(.5);
    EXPECT_EQ(release(), "");

    ScriptedDevice::MoveMouse(Canvas::ScreenRect(At("MinigamePopup/Window/Picture")).Center());
    ScriptedDevice::PressMouse();
    Step(3);
    ScriptedDevice::MoveMouse({1, 1});
    Step(3);
    EXPECT_EQ(release(), "Gong down Gong up ");
}

TEST_F(PlayerControllerTest, TheBlockerLetsOneCallbackThrough) {
    OpenWithBells();
    M::UI()->buttonBlocker->ShowExcept(&At<ClickCallback>("Bell"));
    EXPECT_EQ(Click("Gong"), "");
    EXPECT_THAT(Click("Bell"), testing::StartsWith("Bell down Bell up "));
}

TEST_F(PlayerControllerTest, ThePauseButtonOfASceneLeavesItsLineStanding) {
    intro = "TEXT | | | | 30 | | ui_ok";
    Load("INIT_PC | Mara");
    StepSeconds(2);
    const Ref<Bubble> line =
        M::UI()->bubbleCanvas->ShowStoryBubble(nullptr, "Well…", BubbleType::Simple, TipType::Simple, false, false);
    ClickAt(At("Scene/Pause").WorldBounds().Center());
    EXPECT_TRUE(M::MM()->IsPaused());
    EXPECT_TRUE(line && M::LM()->storyBubble);
}

TEST_F(PlayerControllerTest, AFrameWithoutACameraTakesTapsAndPassesNoneOn) {
    OpenWithBells();
    MinigamePopup& frame = *M::UI()->minigamePopup1024x768;
    M::CM()->minigamePopupCamera1024x768 = nullptr;
    frame.Open({});
    EXPECT_EQ(Click("Bell"), "");
}

TEST_F(PlayerControllerTest, ALevelTakesNoTapBeforeItsScriptHasBegun) {
    OpenWithBells();
    M::MM()->ReplayContent();
    ASSERT_TRUE(StepUntil([] { return M::UI()->loadingMenu->object->IsActiveSelf(); }));
    while (!M::LM()->currentTimeline) {
        ASSERT_FALSE(M::IN()->controlAllowed);
        Step();
    }
}

TEST_F(PlayerControllerTest, ATapMayReplaceTheControllerThatDeliversIt) {
    OpenWithBells();
    At<ClickCallback>("Bell").AddAction(ActionButtonEventType::ButtonDown, &listener,
                                        [] { M::IN()->SetMultiplayerInput(); });
    EXPECT_EQ(Click("Bell"), "Bell down Bell up ");
    EXPECT_EQ(M::IN()->GetAllControllers().size(), Input::PLAYER_COUNT);
}

}  // namespace
