#include <SDL.h>

#include "engine/input/InputEvent.h"
#include "engine/input/RealDevices.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/input/VirtualDevices.h"
#include "support/EngineTest.h"

namespace {

using namespace ScriptedDevice;
using testing::ElementsAre;

class InputTest : public EngineTest {
protected:
    // A letter a frame: D went down, h held, U went up, . nothing.
    std::string Watch(int frames, const std::function<ButtonState()>& read) {
        std::string trace;
        for (; frames > 0; --frames) {
            Step();
            const ButtonState state = read();
            trace += state.wentDown ? 'D' : state.held ? 'h' : state.wentUp ? 'U' : '.';
        }
        return trace;
    }

    std::string WatchAction(int frames, int player, std::string_view name) {
        return Watch(frames, [&] { return Input::Action(player, name); });
    }
};

TEST_F(InputTest, PressesShorterThanAFrameAreAllSeen) {
    Strike(Key::F8);
    Strike(Key::F8);
    EXPECT_EQ(Watch(5, [] { return Input::Keyboard(Key::F8); }), "DUDU.");

    for (const float value : {1, 0, 1, 0}) SetAction(2, "Attack", value);
    EXPECT_EQ(WatchAction(5, 2, "Attack"), "DUDU.");
}

TEST_F(InputTest, AClickIsSeenWhereItHappened) {
    Click({10, 10});
    Click({20, 20});
    MoveMouse({30, 30});
    std::vector<float> places;
    const auto read = [&] {
        places.push_back(Input::MousePosition().x);
        return Input::Mouse();
    };
    EXPECT_EQ(Watch(5, read), "DUDU.");
    EXPECT_THAT(places, ElementsAre(10, 10, 20, 20, 30));
}

TEST_F(InputTest, FastTypingKeepsItsOrder) {
    Input::StartTyping({});
    Type("ab");
    Strike(Key::Backspace);
    Compose("k");
    Type("か");
    Press(Key::LeftControl);
    Strike(Key::V);
    Release(Key::LeftControl);

    std::string text;
    while (Input::HasEventsWaiting()) {
        Step();
        if (Input::Struck(Key::Backspace)) text.pop_back();
        if (Input::Struck(Key::V) && Input::IsControlHeld()) text += "<paste>";
        text += Input::TypedText();
    }
    EXPECT_EQ(text, "aか<paste>");
    EXPECT_EQ(Input::Composition(), "");
}

TEST_F(InputTest, RepeatsStrikeAgainAndNeverPileUp) {
    Press(Key::Left);
    Step();
    for (int i = 0; i < 5; ++i) Press(Key::Left);
    EXPECT_EQ(Watch(1, [] { return Input::Keyboard(Key::Left); }), "h");
    EXPECT_TRUE(Input::Struck(Key::Left));
    Step();
    EXPECT_FALSE(Input::Struck(Key::Left));
}

TEST_F(InputTest, KeysAndControllersDriveTheirOwnPlayersActions) {
    Press(Key::Left);
    Press(Key::W);
    SetAction(0, "Move Horizontal", -.5f);
    SetAction(3, "Move Vertical", -.5f);
    Step(2);
    EXPECT_EQ(Input::Axis(0, "Move Horizontal"), -1);
    EXPECT_EQ(Input::Axis(0, "Move Vertical"), 0);
    EXPECT_EQ(Input::Axis(1, "Move Vertical"), 1);
    EXPECT_EQ(Input::Axis(3, "Move Vertical"), -.5f);

    Press(Key::Return);
    Strike(Key::Space);
    Release(Key::Return);
    EXPECT_EQ(WatchAction(4, 0, "Action Right"), "DhU.");
    Strike(Key::E);
    EXPECT_EQ(Watch(2, [] { return Input::Button("P2Click"); }), "DU");
    EXPECT_ANY_THROW(Input::Action(0, "Jump"));
    EXPECT_ANY_THROW(Input::Action(4, "Escape"));
}

TEST_F(InputTest, BesideSomebodyWithAControllerTheOtherHasTheWholeKeyboard) {
    Input::SetCompany(Company::Alone);
    PlugController(0);
    Press(Key::Left);
    Step();
    EXPECT_EQ(Input::Axis(0, "Move Horizontal"), -1);
    Input::SetCompany(Company::Together);
    Step();
    EXPECT_EQ(Input::Axis(0, "Move Horizontal"), 0);
    EXPECT_EQ(Input::Axis(1, "Move Horizontal"), -1);
    PlugController(1);
    Step(2);
    EXPECT_EQ(Input::Axis(0, "Move Horizontal"), -1);
}

TEST_F(InputTest, WhoPlaysAloneHasTheControllerInHandAndLosesNoOther) {
    Tracked listener;
    std::vector<int> lost;
    Input::ControllerLost().Subscribe(&listener, [&](int player) { lost.push_back(player); });
    PlugController(0);
    PlugController(1, ButtonLabels::Shapes);
    Input::SetCompany(Company::Alone);
    SetAction(1, "Action Right", 1);
    EXPECT_EQ(WatchAction(1, 0, "Action Right"), "D");
    EXPECT_EQ(Input::LabelsOf(0), ButtonLabels::Shapes);
    Input::SetCompany(Company::Together);
    EXPECT_EQ(WatchAction(1, 1, "Action Right"), "h") << "what is held while it changes hands is no press";

    Input::SetCompany(Company::Alone);
    SetAction(1, "Action Right", 0);
    SetAction(1, "Action Right", 1);
    UnplugController(0);
    UnplugController(1);
    Step(3);
    EXPECT_THAT(lost, ElementsAre(1, 0));
}

TEST_F(InputTest, WhoTakesUpAnotherControllerLetsGoOfTheFirst) {
    PlugController(0);
    PlugController(1);
    Input::SetCompany(Company::Alone);
    SetAction(0, "Show Cursor", 1);
    SetAction(0, "Action Right", 1);
    Step();
    SetAction(1, "Action Right", 1);
    Step();
    EXPECT_TRUE(Input::Action(0, "Show Cursor").wentUp);
    EXPECT_FALSE(Input::Action(0, "Action Right").wentDown) << "some drivers report one controller as two";
}

TEST_F(InputTest, WhoLeadsForTwoTakesTheOtherControllerOnlyWhileTheirOwnIsGone) {
    const auto lead = [] {
        SetAction(1, "Action Right", 0);
        SetAction(1, "Action Right", 1);
    };
    PlugController(0);
    PlugController(1);
    Input::SetCompany(Company::Led);
    lead();
    EXPECT_EQ(WatchAction(2, 0, "Action Right"), "..");
    UnplugController(0);
    Step();
    Input::SetCompany(Company::Led);
    lead();
    EXPECT_EQ(WatchAction(2, 0, "Action Right"), "UD");
    PlugController(0);
    Step();
    Input::SetCompany(Company::Led);
    lead();
    EXPECT_EQ(WatchAction(2, 0, "Action Right"), "U.");
}

TEST_F(InputTest, TheKeyThatEndsTheTypingPressesNothing) {
    Input::StartTyping({});
    Strike(Key::Escape);
    EXPECT_EQ(WatchAction(2, 0, "Escape"), "DU");

    Press(Key::Return);
    EXPECT_EQ(WatchAction(1, 0, "Action Right"), ".");
    Input::StopTyping();
    Press(Key::Return);
    Release(Key::Return);
    Press(Key::Return);
    EXPECT_EQ(WatchAction(3, 0, "Action Right"), "..D");
}

// Through the whole device layer, with controllers that the system library makes up.
class DeviceLayerTest : public InputTest {
protected:
    ~DeviceLayerTest() override {
        _controllers.clear();
        SDL_Quit();
    }

    VirtualController& Plug(int model) {
        auto& controller = _controllers[model] = std::make_unique<VirtualController>(model);
        Pump();
        return *controller;
    }
    void Unplug(int model) {
        _controllers.erase(model);
        Pump();
    }

    void Pump() {
        RealDevices::TakeAll();
        Step();
    }

    VirtualDevices devices;

private:
    std::map<int, std::unique_ptr<VirtualController>> _controllers;
};

TEST_F(DeviceLayerTest, TheButtonLabelledAConfirmsAndALostControllerLetsGo) {
    Tracked listener;
    std::vector<int> lost;
    Input::ControllerLost().Subscribe(&listener, [&](int player) { lost.push_back(player); });
    Plug(1).Move(Pad::A, 1);
    Plug(2).Move(Pad::StickY, 1);
    Pump();
    EXPECT_TRUE(Input::Action(0, "Action Right").held);
    EXPECT_EQ(Input::Axis(1, "Move Vertical"), 1);

    Unplug(1);
    EXPECT_THAT(lost, ElementsAre(0));
    EXPECT_TRUE(Input::Action(0, "Action Right").wentUp);
    EXPECT_FALSE(Input::HasController(0));
    EXPECT_EQ(Input::Axis(1, "Move Vertical"), 1);
}

TEST_F(DeviceLayerTest, AControllerThatComesBackIsTheSamePlayersAndANewOneTakesTheFirstFreePlace) {
    Plug(1);
    Plug(2);
    Unplug(1);
    Unplug(2);
    Plug(2);
    EXPECT_FALSE(Input::HasController(0));
    EXPECT_TRUE(Input::HasController(1));
    Plug(3);
    EXPECT_TRUE(Input::HasController(0));
    Plug(1);
    EXPECT_TRUE(Input::HasController(2));
}

TEST_F(DeviceLayerTest, TheFirstFingerIsThePointerUntilItIsLifted) {
    devices.Touch({30, 40});
    devices.Lift({50, 40});
    Pump();
    EXPECT_TRUE(Input::Mouse().wentDown);
    EXPECT_NEAR((Input::MousePosition() - Vec2{30, 40}).Length(), 0, .01);
    Step(2);
    EXPECT_FALSE(Input::HasPointer());
    EXPECT_EQ(Input::TouchCount(), 0);
}

}  // namespace
