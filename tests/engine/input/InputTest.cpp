#include <SDL.h>

#include "engine/input/InputEvent.h"
#include "engine/input/RealDevices.h"
#include "engine/input/ScriptedDevice.h"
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

// With controllers that the system library makes up.
class ControllerTest : public InputTest {
protected:
    ControllerTest() {
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
        SDL_SetHint(SDL_HINT_GAMECONTROLLER_IGNORE_DEVICES_EXCEPT, "0x1234/0x0001");  // those of this machine
        RealDevices::Open();
    }
    ~ControllerTest() override {
        RealDevices::Close();
        SDL_Quit();
    }

    SDL_Joystick* Plug() {
        const SDL_VirtualJoystickDesc description{.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION,
                                                  .type = SDL_JOYSTICK_TYPE_GAMECONTROLLER,
                                                  .naxes = SDL_CONTROLLER_AXIS_MAX,
                                                  .nbuttons = SDL_CONTROLLER_BUTTON_MAX,
                                                  .vendor_id = 0x1234,
                                                  .product_id = 1};
        const int device = SDL_JoystickAttachVirtualEx(&description);
        Pump();
        return SDL_JoystickFromInstanceID(SDL_JoystickGetDeviceInstanceID(device));
    }

    void Pump() {
        for (SDL_Event event; SDL_PollEvent(&event);) RealDevices::Take(event);
        Step();
    }
};

TEST_F(ControllerTest, ALostControllerLetsGoAndItsSeatIsTakenAgain) {
    Tracked listener;
    std::vector<int> lost;
    Input::ControllerLost().Subscribe(&listener, [&](int player) { lost.push_back(player); });
    SDL_Joystick* const first = Plug();
    SDL_Joystick* const second = Plug();
    ASSERT_TRUE(first && second);

    SDL_JoystickSetVirtualButton(first, SDL_CONTROLLER_BUTTON_A, SDL_PRESSED);
    SDL_JoystickSetVirtualAxis(second, SDL_CONTROLLER_AXIS_LEFTY, SDL_JOYSTICK_AXIS_MIN);
    Pump();
    EXPECT_TRUE(Input::Action(0, "Action Right").wentDown);
    EXPECT_EQ(Input::Axis(1, "Move Vertical"), 1);

    SDL_JoystickDetachVirtual(SDL_NumJoysticks() - 2);
    Pump();
    EXPECT_THAT(lost, ElementsAre(0));
    EXPECT_TRUE(Input::Action(0, "Action Right").wentUp);
    EXPECT_FALSE(Input::HasController(0));

    Plug();
    EXPECT_TRUE(Input::HasController(0));
    EXPECT_EQ(Input::Axis(1, "Move Vertical"), 1);
}

}  // namespace
