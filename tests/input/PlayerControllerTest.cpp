/*
 * Checks whom a tap, an action button or the cursor reaches in a running place, and what popups,
 * story bubbles, tutorials, minigames and a second player change about it. OpenWithBells() opens
 * the place and makes two bells and the stations write into the string heard. Click(), ClickAt()
 * and Use() then send scripted input, step the game and return what was written meanwhile. They
 * empty the string as they do so, so each expectation covers one input, and the order of the words
 * is the order of delivery.
 */
#include "input/PlayerController.h"

#include "core/config/MainConfig.h"
#include "engine/graphics/Camera.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/Canvas.h"
#include "input/ButtonBlocker.h"
#include "input/ClickCallback.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "input/cursor/ControllerCursor.h"
#include "minigames/MinigamePopup.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "presentation/camera/CameraManager.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/IngameMenu.h"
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
        // The objects have to be set before Open() so that the place contains them. Gong differs
        // from Bell by gameplayOnly, which makes it fall silent while control is not allowed.
        things = R"({"name": "Bell", "position": [0, 20], "BoxCollider": {}, "ClickCallback": {}},
                    {"name": "Gong", "position": [3, 20], "BoxCollider": {}, "ClickCallback": {"gameplayOnly": true}})";
        Open(rows);
        for (const std::string name : {"Bell", "Gong"}) {
            auto& callback = At<ClickCallback>(name);
            // The name is copied into the handler because it outlives the loop, while heard is
            // reached through the fixture.
            callback.AddAction(ActionButtonEventType::ButtonDown, &listener, [=, this] { heard += name + " down "; });
            callback.AddAction(ActionButtonEventType::ButtonUp, &listener, [=, this] { heard += name + " up "; });
        }
        // A station has no press of its own to tell of. Its name appears when an operative is sent
        // to it, so "Tea " means that the tap became an order to go there.
        M::EM()->OperativeTargetAdded.Subscribe(
            &listener, [this](OperativeTarget* station, Operative*) { heard += station->object->name + " "; });
    }

    // Both answer what has been heard since the last time.
    std::string ClickAt(Vec2 world) {
        // World points go through the main camera, so what a minigame's camera sees has to be
        // clicked where its picture appears in the frame. The steps give press and release time to
        // arrive.
        ScriptedDevice::Click(Camera::Main()->WorldToScreen(world));
        Step(3);
        return std::exchange(heard, "");
    }
    std::string Click(std::string_view name) { return ClickAt(Part<Collider>(name).Bounds().Center()); }

    // Holds the action at the given value and then sets it back to 0, so the result covers both
    // press and release. A value of -1 pushes an axis the other way.
    std::string Use(int player, std::string_view action, double seconds = .1, float value = 1) {
        ScriptedDevice::SetAction(player, action, value);
        StepSeconds(seconds);
        ScriptedDevice::SetAction(player, action, 0);
        Step(3);
        return std::exchange(heard, "");
    }

    // The Ref turns null once the bubble is gone, which is how tests see that a line has been read
    // on.
    static Ref<Bubble> Say() {
        return M::UI()->bubbleCanvas->ShowStoryBubble(nullptr, "Listen.", BubbleType::Simple, TipType::Simple, false,
                                                      false);
    }

    std::string heard;
};

TEST_F(PlayerControllerTest, ATapReachesWhatIsNearButStationsOnlyWhileControlIsAllowed) {
    OpenWithBells();
    EXPECT_EQ(Click("Tea"), "Tea ");
    // Bell stands at x = 0, so a tap .75 beside its centre still reaches it and one at .85 no
    // longer does.
    EXPECT_EQ(ClickAt({.75f, 20}), "Bell down Bell up ");
    EXPECT_EQ(ClickAt({.85f, 20}), "");
    EXPECT_EQ(Click("Gong"), "Gong down Gong up ");

    M::IN()->controlAllowed = false;
    // Each call returns its own part of what was heard, so the text shows that Tea and Gong stay
    // silent and Bell does not.
    EXPECT_EQ(Click("Tea") + Click("Gong") + Click("Bell"), "Bell down Bell up ");
    // On this layer a tap does not find Bell, although its collider and callback are unchanged.
    At("Bell").layer = Layer::Accessors;
    EXPECT_EQ(Click("Bell"), "");
}

TEST_F(PlayerControllerTest, OfTwoStationsUnderTheFingerTheOneThatAnOrderNeedsWins) {
    OpenWithBells("ORDER | Baker | Tea | Table1 | 3");
    At("Tea").SetPosition({-3, 25, 0});
    const Rect tea = Part<Collider>("Tea").Bounds();
    // If both colliders are equally wide, this leaves a gap of .1. The tap .05 inside Bun is then
    // .15 from the edge of Tea, near enough for either to be meant.
    At("Bun").SetPosition({-3 + tea.Width() + .1f, 25, 0});
    const Vec2 justOnBun{Part<Collider>("Bun").Bounds().min.x + .05f, tea.Center().y};
    // Nobody has ordered yet, so the station directly under the finger is taken.
    EXPECT_EQ(ClickAt(justOnBun), "Bun ");

    const Customer& guest = AwaitOrderAt("Table1");
    StepSeconds(1);
    // The guest now waits for tea, and the same tap goes to Tea although it touches Bun.
    EXPECT_EQ(ClickAt(justOnBun), "Tea ");
    const std::string table = Part<OperativeTarget>("Table1").object->name;
    // A tap on the guest's order bubble counts as a tap on the table.
    EXPECT_EQ(ClickAt(guest.GetBubble()->object->Get<Collider>()->Bounds().Center()), table + " ");
}

TEST_F(PlayerControllerTest, APopupGoesBeforeAStoryBubbleAndThatBeforeTheWorld) {
    OpenWithBells();
    const Ref<Bubble> line = Say();
    M::UI()->languagePopup->Open();
    // The popup takes this tap for itself: the bell stays silent and the story bubble stays open.
    EXPECT_EQ(Click("Bell"), "");
    EXPECT_NE(line, nullptr);
    M::UI()->languagePopup->Return();
    StepSeconds(1);

    // The popup is gone, so this tap ends the line and is used up by that. It takes another one to
    // reach Tea.
    EXPECT_EQ(Click("Tea"), "");
    EXPECT_EQ(line, nullptr);
    EXPECT_FALSE(M::UI()->clickToContinuePopup->IsListed());
    EXPECT_EQ(Click("Tea"), "Tea ");
}

TEST_F(PlayerControllerTest, UnderATutorialLinesCanBeReadOnAndOnlyItsObjectCanBeTapped) {
    OpenWithBells();
    M::IN()->SetTutorialBlockActive(true);
    const Ref<Bubble> line = Say();
    // The first of these taps may end the line, yet neither reaches the world, since no object has
    // been named for the tutorial.
    EXPECT_EQ(Click("Bell") + Click("Tea"), "");
    EXPECT_EQ(line, nullptr);

    M::IN()->SetTutorialAction(&At("Bell"), [this] { heard += "action "; });
    EXPECT_EQ(Click("Tea"), "");
    // The action follows the press, and the bell hears no release after it.
    EXPECT_EQ(Click("Bell"), "Bell down action ");
    // Without an object, a tap anywhere sets off the action, and the station under it is not
    // visited.
    M::IN()->SetTutorialAction(nullptr, [this] { heard += "any "; });
    EXPECT_EQ(Click("Tea"), "any ");
}

TEST_F(PlayerControllerTest, UnderATutorialTheFocusFindsItsObjectBehindOthersAndBeforeAStation) {
    OpenWithBells();
    MainManager::Config->useController = true;
    Step(3);
    // Puts the three in a column with Bun between Table1 and Tea. An ordinary push upwards from
    // Table1 would meet Bun first.
    for (const auto& [name, y] : {std::pair{"Table1", -2.f}, {"Bun", 0.f}, {"Tea", 2.f}})
        At(name).SetPosition({0, y, 0});
    M::IN()->SetSelectableObject(&Part<SelectableObject>("Table1"));
    M::IN()->SetTutorialAction(&At("Tea"), [this] { heard += "action "; });
    Use(0, "Move Vertical");
    EXPECT_EQ(Use(0, "Action Right"), "Tea action ");

    // Gong now lies exactly on Tea, where the focus was left. The press must go to the tutorial's
    // object and not to the station in the same place.
    At("Gong").SetPosition({Part<Collider>("Tea").Bounds().Center(), 0});
    M::IN()->SetTutorialAction(&At("Gong"), [this] { heard += "action "; });
    EXPECT_EQ(Use(0, "Action Right"), "Gong down action ");
}

TEST_F(PlayerControllerTest, AHintOfTheScriptEndsWithATapOnItsStationWhichAlsoCounts) {
    OpenWithBells("TUTORIAL_HINT | Mara | | Tea | 1 | | Tap the tea");
    // The hint comes from the script, so the test waits until the blocker has its object before it
    // taps.
    Await("the hint", [] { return M::IN()->GetTutorialBlocker().object != nullptr; });
    EXPECT_EQ(Click("Bun"), "");
    // This one tap both ends the hint and sends the operative. That Bun answers afterwards shows
    // that the block is lifted.
    EXPECT_EQ(Click("Tea"), "Tea ");
    EXPECT_EQ(Click("Bun"), "Bun ");
}

TEST_F(PlayerControllerTest, WhileAMinigameHasTheInputATapGoesIntoItsWorldAndNowhereElse) {
    OpenWithBells();
    MinigamePopup& frame = *M::UI()->minigamePopup1024x768;
    const Vec2 middle = M::UI()->GetMinigamePopupCamera(frame)->View().Center();
    At("Gong").layer = Layer::Minigame;
    // Gong moves to the middle of what the minigame's camera sees, so the middle of the picture in
    // the frame must lead to it.
    At("Gong").SetPosition({middle, 0});

    frame.Open({});
    StepSeconds(.5);
    EXPECT_EQ(Click("Bell"), "");
    EXPECT_EQ(ClickAt(At("MinigamePopup/Window/Picture").WorldBounds().Center()), "Gong down Gong up ");
    // The callback has to be given the point in the minigame's world, not the place on the screen
    // or in the main camera's view.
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
    // The button goes down in the ordinary world and is still held when the frame opens. Gong
    // never heard that press, so it must not hear the release either.
    ScriptedDevice::PressMouse();
    Step(3);
    // Drops whatever the press itself set off, so that the next result tells of the release alone.
    heard.clear();
    frame.Open({});
    StepSeconds(.5);
    EXPECT_EQ(release(), "");

    ScriptedDevice::MoveMouse(Canvas::ScreenRect(At("MinigamePopup/Window/Picture")).Center());
    ScriptedDevice::PressMouse();
    Step(3);
    // The pointer leaves the picture while the button is held. Gong still has to hear the release,
    // or it would stay pressed.
    ScriptedDevice::MoveMouse({1, 1});
    Step(3);
    EXPECT_EQ(release(), "Gong down Gong up ");
}

TEST_F(PlayerControllerTest, TheBlockerLetsOneCallbackThrough) {
    OpenWithBells();
    M::UI()->buttonBlocker->ShowExcept(&At<ClickCallback>("Bell"));
    EXPECT_EQ(Click("Gong"), "");
    // Compares just the beginning, which leaves open what else the tap may set off.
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
    // Both must survive: the bubble itself and the level's own reference to it. The tap on the
    // button must not count as reading on.
    EXPECT_TRUE(line && M::LM()->storyBubble);
}

TEST_F(PlayerControllerTest, InAMinigameThePartnerMovesAndPressesTheCursorToo) {
    Boot();
    // The type is set before the place opens, so that the level begins with two players.
    M::MM()->gameplayType = GameplayType::Multiplayer;
    OpenWithBells();
    MinigamePopup& frame = *M::UI()->minigamePopup1024x768;
    At("Gong").layer = Layer::Minigame;
    At("Gong").SetPosition(M::UI()->GetMinigamePopupCamera(frame)->object->Position());
    frame.Open({});
    StepSeconds(.5);
    // Both players steer the same cursor. Each presses in the middle, moves off until the press
    // misses, and moves back for as long, so that the next one starts over Gong again.
    for (const int player : {0, 1}) {
        EXPECT_EQ(Use(player, "Action Right"), "Gong down Gong up ") << player;
        Use(player, "Move Horizontal", .5);
        EXPECT_EQ(Use(player, "Action Right"), "") << player;
        Use(player, "Move Horizontal", .5, -1);
    }

    M::UI()->PauseGame();
    StepSeconds(.5);
    // Leaves the pause menu, so that the minigame gets the input back.
    Use(0, "Action Down");
    StepSeconds(.5);
    Use(1, "Action Right");  // brings the cursor out again
    EXPECT_EQ(Use(1, "Action Right"), "Gong down Gong up ") << "after a pause";

    // The same action opens the pause menu the first time and closes it the second time.
    for (const bool pauses : {true, false}) {
        Use(1, "Pause");
        StepSeconds(.5);
        EXPECT_EQ(M::UI()->settingsPopup->IsListed(), pauses);
    }
}

TEST_F(PlayerControllerTest, WithTheFreeCursorOutXAndYActOnWhatLiesUnderIt) {
    OpenWithBells();
    At("Gong").SetPosition({2, -2, 0});
    MainManager::Config->useController = true;
    Use(0, "Move Horizontal");
    // Unlike Use(), this leaves the action at 1 while the cursor is placed and the buttons are
    // tried.
    ScriptedDevice::SetAction(0, "Show Cursor", 1);
    Step(3);
    M::IN()->controllerCursor->SetPosition(At("Gong").Position().XY());
    for (const char* action : {"Action Up", "Action Left"}) EXPECT_EQ(Use(0, action), "Gong down Gong up ") << action;
    // The cursor still lies on Gong, so the silence is due to the button and not to the position.
    EXPECT_EQ(Use(0, "Action Down"), "");
}

TEST_F(PlayerControllerTest, WhatOnlyOneMayBringIsBroughtByThatOneWhoeverAsks) {
    // Table1 accepts Bun from the operative in the role "Main" and nobody else. Table2 has no such
    // rule and serves for comparison.
    changes = R"("Table1": {"ServicePoint": {"customItemsForOperatives": [{"item": "Bun", "operativeRole": "Main"}]}})";
    Open("INIT_PC | Pia \n ORDER | Baker | Tea | Table2 \n ORDER | Baker | Bun | Table1");
    const Customer *const choosy = &AwaitOrderAt("Table1"), *const other = &AwaitOrderAt("Table2");
    std::string sent;
    M::EM()->OperativeTargetAdded.Subscribe(
        &listener, [&](OperativeTarget*, Operative* operative) { sent += operative->object->name + " "; });
    // Each event carries the same last argument, 1, so a difference in who is sent comes from the
    // table. The bubbles have to give the same answer as their tables.
    for (Object* const tapped : {&At("Table1"), &At("Table2"), choosy->GetBubble()->object, other->GetBubble()->object})
        PlayerController::CallMouseEvent(*tapped, ActionButtonEventType::ButtonDown, 1);
    EXPECT_EQ(sent, "Mara Pia Mara Pia ");
}

TEST_F(PlayerControllerTest, ALevelBeginsWithTheFocusThatItsPlaceNamesForEachPlayer) {
    // The order of initialSlotsToActivate decides who starts where: BunSpot goes to the first
    // player and TeaSpot to the second.
    things =
        R"({"name": "Spots", "LevelAccessorsActivatorScript": {"initialSlotsToActivate": ["BunSpot", "TeaSpot"]}, "children": [
        {"name": "TopSpot", "position": [3, 3], "BoxCollider": {}, "SelectableSlot": {"selectableObjects": ["Tea"]}, "SelectableSlotRaycastAccessor": {"slot": "."}},
        {"name": "TeaSpot", "position": [-3, 0], "BoxCollider": {}, "SelectableSlot": {"selectableObjects": ["Tea"]}, "SelectableSlotRaycastAccessor": {"slot": "."}},
        {"name": "BunSpot", "position": [3, 0], "BoxCollider": {}, "SelectableSlot": {"selectableObjects": ["Bun"]}, "SelectableSlotRaycastAccessor": {"slot": "."}}]})";
    changes = R"("Tea": {"SelectableObject": {}}, "Bun": {"SelectableObject": {}})";
    // Lists the focus of each player in order and leaves out players who have none.
    const auto focused = [] {
        std::string names;
        for (const auto& player : M::IN()->GetActiveControllers())
            if (const SelectableObject* const focus = player->CurSelectedObject()) names += focus->object->name + " ";
        return names;
    };
    Boot();
    Open();
    StepSeconds(1);
    // The first push on the keys brings out the focus at the place's first slot.
    Use(0, "Move Horizontal");
    EXPECT_EQ(focused(), "BunSpot ") << "who takes to the keys later";

    M::MM()->gameplayType = GameplayType::Multiplayer;
    Open();
    StepSeconds(1);
    EXPECT_EQ(focused(), "BunSpot TeaSpot ");
    // TopSpot lies straight above BunSpot, so the first player moves there while the partner
    // stays.
    Use(0, "Move Vertical");
    // Calls the step again that comes when the camera halts. It must not pull the first player
    // back to BunSpot.
    Gameplay().OnCameraStop();
    Step(3);
    EXPECT_EQ(focused(), "TopSpot TeaSpot ") << "whoever has moved on stays there";
}

TEST_F(PlayerControllerTest, WhileTwoPlayAClickWorksTheInterfaceButReachesNothingInTheWorld) {
    Boot();
    M::MM()->gameplayType = GameplayType::Multiplayer;
    OpenWithBells();
    StepSeconds(1);
    const PlayerController& partner = *M::IN()->GetActiveControllers().at(1);
    const SelectableObject* const focus = partner.CurSelectedObject();
    // Without this check, the comparison at the end would also hold if the partner had no focus at
    // all.
    ASSERT_NE(focus, nullptr);
    EXPECT_EQ(Click("Tea") + Click("Bell"), "");
    // Even the tutorial's own object does not answer to a click while two play.
    M::IN()->SetTutorialAction(&At("Tea"), [this] { heard += "action "; });
    EXPECT_EQ(Click("Tea"), "");
    EXPECT_EQ(partner.CurSelectedObject(), focus);

    ClickAt(M::UI()->gamePlayMenu->currentHUD->object->FindDescendant("Pause")->WorldBounds().Center());
    EXPECT_TRUE(M::MM()->IsPaused());
}

TEST_F(PlayerControllerTest, AFrameWithoutACameraTakesTapsAndPassesNoneOn) {
    OpenWithBells();
    MinigamePopup& frame = *M::UI()->minigamePopup1024x768;
    // The camera has to be gone before the frame opens. The frame then has no world to pass a tap
    // into, but must still keep it from Bell.
    M::CM()->minigamePopupCamera1024x768 = nullptr;
    frame.Open({});
    EXPECT_EQ(Click("Bell"), "");
}

TEST_F(PlayerControllerTest, ALevelTakesNoTapBeforeItsScriptHasBegun) {
    OpenWithBells();
    M::MM()->ReplayContent();
    // Waits for the loading screen first. Otherwise the loop below might find the timeline of the
    // level before and end without having checked anything.
    ASSERT_TRUE(StepUntil([] { return M::UI()->loadingMenu->object->IsActiveSelf(); }));
    while (!M::LM()->currentTimeline) {
        ASSERT_FALSE(M::IN()->controlAllowed);
        Step();
    }
}

TEST_F(PlayerControllerTest, ATapMayReplaceTheControllerThatDeliversIt) {
    OpenWithBells();
    // The handler exchanges the controllers while one of them is still delivering the press. The
    // release has to arrive all the same.
    At<ClickCallback>("Bell").AddAction(ActionButtonEventType::ButtonDown, &listener,
                                        [] { M::IN()->SetMultiplayerInput(); });
    EXPECT_EQ(Click("Bell"), "Bell down Bell up ");
    EXPECT_EQ(M::IN()->GetAllControllers().size(), Input::PLAYER_COUNT);
}

}  // namespace
