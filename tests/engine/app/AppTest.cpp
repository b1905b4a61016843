/*
 * Runs the application loop inside the test process, with offscreen video and dummy audio unless a
 * test chooses otherwise, and looks at exit codes, messages and files. Most tests go through Run,
 * which puts their function into AppTenant; the object in the scene "house" calls it every frame,
 * and it steers the run by signals, SDL events or App::Quit. AppTenant notes its other callbacks
 * in a store, which SavedCalls opens again after the run.
 */
#include "engine/app/App.h"

#include <SDL.h>

#include <csignal>

#include "engine/app/Options.h"
#include "engine/app/WindowLoop.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/files/FileLock.h"
#include "engine/files/Files.h"
#include "engine/files/Store.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "support/EngineTest.h"
#include "support/Variable.h"

// Does what a test tells it every frame, and saves at the very end without a flush.
struct AppTenant : Component {
    void OnCreated() override { Store::Open("tenant.store"); }
    void OnFrame() override { everyFrame(); }
    void OnFocusChanged(bool focused) override { Note(focused ? "focused" : "unfocused"); }
    void OnPauseChanged(bool paused) override { Note(paused ? "paused" : "resumed"); }
    void OnQuit() override { Note("quit"); }
    void OnDestroyed() override { Note("destroyed"); }

    // Each call is appended with a space behind it, so the text keeps the order of calls and a
    // test can match its beginning or end.
    static void Note(std::string_view call) { Store::SetText("calls", Concat(Store::GetText("calls"), call, " ")); }

    static inline std::function<void()> everyFrame;
};
template class Registered<AppTenant>;

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// SDL_PushEvent copies the event into the queue, so the local may go; the loop meets it when it
// next reads events.
void SendWindowEvent(SDL_WindowEventID what) {
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = static_cast<Uint8>(what)}};
    SDL_PushEvent(&event);
}

class AppTest : public EngineTest {
protected:
    AppTest() { WriteContent("scenes/house.json", R"([{"name": "Tenant", "AppTenant": {}}])"); }
    ~AppTest() override {
        // Signal handling belongs to the whole process, so it is put back to the default before
        // the next test.
        for (const int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, SIG_DFL);
    }

    static int Run(std::function<void()> everyFrame) {
        AppTenant::everyFrame = std::move(everyFrame);
        // A scene that the test has set itself stays. Refused options give -1, unlike the exit
        // codes 0 and 1 that tests expect.
        if (!Options::Has("scene")) Options::Set("scene", "house");
        return App::ApplyOptions() ? App::Run() : -1;
    }

    std::string SavedCalls() const {
        Store::Open(playersFolder / "tenant.store");
        return Store::GetText("calls");
    }

    const Variable video{"SDL_VIDEODRIVER", "offscreen"}, audio{"SDL_AUDIODRIVER", "dummy"};
    const Variable home{"XDG_DATA_HOME", folder.path.c_str()};
    const Files::Path playersFolder = folder.path / App::IDENTIFIER;
};

TEST_F(AppTest, ASignalQuitsAsAPlayerWould) {
    EXPECT_EQ(Run([] { std::raise(SIGTERM); }), 0);
    EXPECT_THAT(SavedCalls(), testing::EndsWith("quit destroyed "));
}

TEST_F(AppTest, AWriteThatTheSystemRefusesEndsNothing) {
    for (const int signal : {SIGPIPE, SIGXFSZ}) {
        // The default action of both signals ends the process, so the run survives its own raise
        // only if the app has changed that.
        std::signal(signal, SIG_DFL);
        EXPECT_EQ(Run([signal] { std::raise(signal), App::Quit(); }), 0);
    }
}

TEST_F(AppTest, AMinimisedWindowPausesAndIdles) {
    float pausedFrame = 0;
    const auto act = [&] {
        switch (Time::FrameNumber()) {
            case 2:
                return SendWindowEvent(SDL_WINDOWEVENT_MINIMIZED);
            case 5:
                // Frames still come while the window is minimised, or nothing here would restore
                // it, but this one must have taken over 0.05 s of real time.
                pausedFrame = Time::RealDelta();
                return SendWindowEvent(SDL_WINDOWEVENT_RESTORED);
            case 6:
                SDL_Event close{.type = SDL_QUIT};
                SDL_PushEvent(&close);
        }
    };
    EXPECT_EQ(Run(act), 0);
    EXPECT_GT(pausedFrame, .05f);
    EXPECT_THAT(SavedCalls(), testing::EndsWith("paused resumed quit destroyed "));
}

TEST_F(AppTest, AWindowWithoutTheFocusIdlesUntilThePlayerComesBack) {
    float unheededFrame = 0;
    const auto act = [&] {
        if (Time::FrameNumber() == 2) SendWindowEvent(SDL_WINDOWEVENT_FOCUS_LOST);
        if (Time::FrameNumber() == 5) unheededFrame = Time::RealDelta();
        if (Time::FrameNumber() == 5) App::Quit();
    };
    EXPECT_EQ(Run(act), 0);
    EXPECT_GT(unheededFrame, .1f);
    EXPECT_THAT(SavedCalls(), testing::StartsWith("unfocused"));
}

TEST_F(AppTest, TheKeysForFullScreenAskForItAndDoNothingElse) {
    // F11 is left to the game when debug is set, while Alt with Return asks for full screen there
    // too; Return alone is an ordinary key.
    constexpr struct {
        SDL_Scancode place;
        SDL_Keycode key;
        Uint16 modifiers;
        bool debug, asks;
    } CASES[] = {{SDL_SCANCODE_F11, SDLK_F11, 0, false, true},
                 {SDL_SCANCODE_F11, SDLK_F11, 0, true, false},
                 {SDL_SCANCODE_RETURN, SDLK_RETURN, KMOD_LALT, true, true},
                 {SDL_SCANCODE_RETURN, SDLK_RETURN, 0, false, false}};
    for (const auto& [place, key, modifiers, debug, asks] : CASES) {
        if (debug) Options::Set("debug");
        int asked = 0;
        bool arrived = false;
        const auto act = [&] {
            if (Time::FrameNumber() == 2) {
                WindowLoop::FullScreenAsked().Subscribe(Scenes::Find<AppTenant>(), [&] { ++asked; });
                // The second event is a key repeat and must not ask again: asked is compared with
                // a bool, and true counts as 1, so 2 would fail.
                for (const Uint8 repeat : {0, 1}) {
                    SDL_Event event{.key = {.type = SDL_KEYDOWN, .state = SDL_PRESSED, .repeat = repeat}};
                    event.key.keysym = {place, key, modifiers};
                    SDL_PushEvent(&event);
                }
            }
            arrived |= Input::Keyboard(Key::F11).wentDown || Input::Keyboard(Key::Return).wentDown;
            if (Time::FrameNumber() == 4) App::Quit();
        };
        EXPECT_EQ(Run(act), 0);
        EXPECT_EQ(asked, asks);
        EXPECT_NE(arrived, asks);
    }
}

TEST_F(AppTest, TheWindowFillsTheScreenWhenItDidTheLastTime) {
    for (const bool filled : {true, false}) {
        // Starting from the opposite value makes a run without a frame fail.
        bool fills = !filled;
        AppTenant::everyFrame = [&] {
            fills = Screen::IsFullScreen();
            App::Quit();
        };
        Options::Set("scene", "house");
        const auto remember = [&] {
            Store::SetInt("filled", filled);
            return true;
        };
        EXPECT_EQ(App::Run("window.store", remember, "filled"), 0);
        EXPECT_EQ(fills, filled);
    }
}

TEST_F(AppTest, ADrivenRunRepeatsAndLeavesThePlayersFolderAlone) {
    std::vector<float> draws;
    Files::Path used;
    const auto draw = [&] {
        draws.push_back(Random::Value());
        used = Files::DataFolder();
    };
    for (int run = 0; run < 2; ++run) {
        Options::Set("drive", folder.Write("short.drive", "wait 0").string());
        EXPECT_EQ(Run(draw), 0);
    }
    // Exactly two draws mean one frame for each run, and both runs see the same random value. The
    // folder a run used is gone afterwards, and the player's was not even made.
    EXPECT_THAT(draws, ElementsAre(draws.at(0), draws.at(0)));
    EXPECT_FALSE(Files::Exists(used));
    EXPECT_FALSE(Files::Exists(playersFolder));
}

TEST_F(AppTest, ASecondCopySaysSoAndPlaysNothing) {
    ASSERT_TRUE(Files::MakeFolder(playersFolder));
    FileLock first;
    // The lock is held until the test ends, so the run must give up before its first frame and
    // before it makes the store.
    first.Take(playersFolder / "tenant.store.lock");
    Options::Set("scene", "house");
    Options::Set("data", playersFolder.string());
    Options::Set("drive", folder.Write("short.drive", "wait 1").string());
    AppTenant::everyFrame = [] { ADD_FAILURE(); };

    EXPECT_EQ(App::Run("tenant.store"), 1);
    EXPECT_THAT(TakeErrors(), ElementsAre("Marram Quay is already running."));
    EXPECT_FALSE(Files::Exists(playersFolder / "tenant.store"));
}

TEST_F(AppTest, WithoutADisplayItSaysSoAndFails) {
    // Without a chosen driver SDL looks for a display itself; with a DISPLAY that leads nowhere
    // and no Wayland it finds none.
    const Variable unchosen("SDL_VIDEODRIVER", nullptr), stale("DISPLAY", "unix:4711");
    const Variable noWayland("WAYLAND_DISPLAY", nullptr), noSession("XDG_RUNTIME_DIR", nullptr);
    const Variable noDialogs("PATH", "");  // on some desktops a program shows them, and complains
    testing::internal::CaptureStderr();
    EXPECT_EQ(Run(App::Quit), 1);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "") << "the libraries add nothing";
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no display")));
}

TEST_F(AppTest, WithoutASoundCardItSaysSoOnceAndPlays) {
    const Variable driver("SDL_AUDIODRIVER", "alsa"), card("AUDIODEV", "no-such-card");
    testing::internal::CaptureStderr();
    EXPECT_EQ(Run(App::Quit), 0);
    // The ALSA library prints its own complaints to stderr; they must not show, while the app's
    // own line goes to the log.
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::Not(HasSubstr("ALSA")));
    EXPECT_THAT(log.infos, testing::Contains(HasSubstr("no sound device")));
}

TEST_F(AppTest, WithoutAPlaceForSavedGamesItPlaysAndLearnsThatSavingFails) {
    // A plain file stands where the folder should be, so nothing can be created below it. The game
    // still runs, and the failure shows after Flush and in the exit code.
    const Variable blocked("XDG_DATA_HOME", folder.Write("plain", "").c_str());
    bool hasPlayed = false;
    EXPECT_NE(Run([&] {
                  hasPlayed = true;
                  Store::SetInt("played", 1);
                  Store::Flush();
                  EXPECT_TRUE(Store::HasFailed());
                  App::Quit();
              }),
              0);
    EXPECT_TRUE(hasPlayed);
    TakeErrors();
}

TEST_F(AppTest, AnEmptyVariableCountsAsNotSet) {
    // The XDG rules treat an empty variable like a missing one, so the path falls back to
    // .local/share below HOME.
    const Variable empty("XDG_DATA_HOME", ""), home("HOME", "/home/ada");
    EXPECT_EQ(Files::UsualDataFolder(), "/home/ada/.local/share/marram-quay");
}

TEST_F(AppTest, AnOptionThatLeadsNowhereIsTold) {
    const std::string script = folder.Write("short.drive", "wait 0");
    const std::pair<const char*, std::string> cases[] = {
        {"content", "no-such-folder"}, {"time-service", "quay.example/now"}, {"data", script + "/inner"},
        {"drive", "no-such-script"},   {"scene", "no-such-scene"},
    };
    for (const auto& [name, value] : cases) {
        // Each round drops the options of the one before, whose bad value would otherwise make
        // this run fail as well.
        Options::Reset();
        Options::Set("drive", script);
        Options::Set(name, value);
        EXPECT_NE(Run([] {}), 0) << name;
        EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr(value))) << name;
    }
}

}  // namespace
