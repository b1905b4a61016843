/*
 * Takes the engine from its command line to its exit status. App::ApplyOptions seeds chance,
 * mounts content folders and sets up the device; App::Run then chooses the data folder, opens the
 * store in it, lets the caller prepare and plays, either from a driver's script or in a window.
 * Each stage answers false when it fails, which skips the later ones, but the shutdown runs in
 * every case.
 */
#include <SDL.h>

#include <csignal>
#include <fstream>
#include <iostream>
#include <random>

#include "engine/app/App.h"
#include "engine/app/Frame.h"
#include "engine/app/Options.h"
#include "engine/app/WindowLoop.h"
#include "engine/base/Enum.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/drive/Driver.h"
#include "engine/files/Files.h"
#include "engine/files/Store.h"
#include "engine/graphics/Screen.h"
#include "engine/input/RealDevices.h"
#include "engine/resources/Content.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/Mixer.h"
#include "engine/web/Request.h"

namespace {

// A driven run without --seed gets the same random numbers each time, so that its script can be
// repeated.
constexpr int DRIVEN_SEED = 1;
constexpr std::string_view ICON = "Art/People/skipper";

// Answers false so that a caller can log and give up in a single return.
bool Refuse(const auto&... parts) {
    Log::Error(parts...);
    return false;
}

// For whoever started the game from an icon, and sees no log. Without a display this fails.
bool TellPlayer(const std::string& message) {
    // The box waits for a click, which would hold up a driven run. SDL needs a terminated string,
    // and NAME.data() is one because NAME views a whole literal.
    if (!Options::Has("drive"))
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, App::NAME.data(), message.c_str(), nullptr);
    return false;
}

bool TellWithoutFiles() {
    return TellPlayer(Concat("Files of ", App::NAME, " are missing or damaged. Please install the game again."));
}

bool MountContent() {
    for (const std::string& folder : Options::GetAll("content")) {
        if (!Files::IsFolder(folder)) return Refuse("--content: there is no folder ", folder);
        // An absolute path still holds if the working directory changes later.
        Content::Mount(std::filesystem::absolute(folder));
    }
    return true;
}

// A usual folder that cannot be made stops nobody from playing: the store fails to save then, and the player is told.
bool ChooseDataFolder() {
    if (!Options::Has("data")) {
        if (!Options::Has("drive")) Files::SetDataFolder(Files::UsualDataFolder());  // else a throw-away one
        return true;
    }
    const Files::Path folder = Options::Get("data");
    if (const FileResult made = Files::MakeFolder(folder); !made) {
        Refuse(made.error);
        return TellPlayer(Concat(App::NAME, ' ', made.error, '.'));  // "Marram Quay cannot make the folder …"
    }
    Files::SetDataFolder(std::filesystem::absolute(folder));
    return true;
}

bool OpenStore(std::string_view storeFile) {
    // Without a file name the game runs with no store, and that counts as success.
    if (storeFile.empty() || Store::Open(storeFile)) return true;
    const std::string message = Concat(App::NAME, " is already running.");
    Refuse(message);
    return TellPlayer(message);
}

bool SetUpDevice() {
    const std::string timeService = Options::Get("time-service");
    if (!timeService.empty() && !Request::IsWebAddress(timeService))
        return Refuse("--time-service takes an http or https address, not ", Quoted(timeService));
    Device::SetTimeService(timeService);
    // A word that names no value leaves the reachability as it was.
    if (const auto kind = ParseEnum<Reachability>(Options::Get("reachability"), EqualsIgnoringCase))
        Device::SetReachability(*kind);
    Device::SetCultureName(Device::CultureOfEnvironment());
    return true;
}

void SeedChance() {
    const int fallback = Options::Has("drive") ? DRIVEN_SEED : static_cast<int>(std::random_device()());
    // A seed that is missing or not a whole number gives way to the fallback.
    Random::Seed(ParseInt(Options::Get("seed")).value_or(fallback));
}

// A second Ctrl+C ends a game that hangs.
void QuitOnSignals() {
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) {
        struct sigaction action = {};
        // The handler does no more than set an atomic flag, since little else is allowed inside a
        // signal handler; the game then ends in the normal way.
        action.sa_handler = [](int) { App::Quit(); };
        action.sa_flags = signal == SIGINT ? SA_RESETHAND : 0;
        sigaction(signal, &action, nullptr);
    }
    for (const int signal : {SIGPIPE, SIGXFSZ}) std::signal(signal, SIG_IGN);  // whoever writes hears that it failed
}

bool LoadFirstScene() { return Scenes::LoadNow(Options::Get("scene", Scenes::FIRST)) || TellWithoutFiles(); }

bool PlayDriven() {
    const std::string name = Options::Get("drive");
    Driver driver(std::cout, Options::Get("shots", "."), LoadFirstScene);
    if (name == "-") return driver.Run(std::cin, "standard input");
    std::ifstream script(name);
    // Opening a folder as a stream can succeed on Unix systems, so that case is tested by itself.
    if (!script || Files::IsFolder(name)) return Refuse("--drive: cannot read ", name);
    return driver.Run(script, name);
}

bool PlayInWindow(bool fullScreen) {
    SDL_SetHint(SDL_HINT_APP_NAME, App::NAME.data());
    if (!Screen::Open({.title = std::string(App::NAME), .fullScreen = fullScreen}))
        return TellPlayer("The game's window cannot be opened.");
    Screen::SetIcon(ICON);
    Device::ConnectToDesktop();
    Mixer::Open();
    RealDevices::Open();
    // The scene loads once window, sound and input are open, so its components can use them from
    // the start.
    const bool loaded = LoadFirstScene();
    if (loaded) WindowLoop::Run();
    RealDevices::Close();
    return loaded;
}

// Answers whether everything was saved.
bool ShutDown() {
    // Components hear of the end while their scenes still exist, and the flush comes after
    // unloading so that it includes what they store on their way out. Frame::Reset closes the
    // store and still calls the mixer, so it has to follow the flush and precede Mixer::Close.
    ComponentCalls::Quit();
    Scenes::UnloadAll();
    const bool saved = Store::Flush();
    Frame::Reset();
    Mixer::Close();
    Screen::Close();
    SDL_Quit();
    return saved;
}

}  // namespace

bool App::ApplyOptions() {
    SeedChance();
    return MountContent() && SetUpDevice();
}

int App::Run(std::string_view storeFile, const std::function<bool()>& prepare, std::string_view fullScreenKey) {
    QuitOnSignals();
    // Wrapped in a function because the full-screen key can be read only after the store is open.
    const auto play = [&] {
        return Options::Has("drive") ? PlayDriven() : PlayInWindow(Store::GetInt(fullScreenKey) == 1);
    };
    // TellWithoutFiles answers false, so a failed preparation shows its message and also stops the
    // chain before anything is played.
    const bool played =
        ChooseDataFolder() && OpenStore(storeFile) && (!prepare || prepare() || TellWithoutFiles()) && play();
    const bool saved = ShutDown();
    return played && saved ? EXIT_SUCCESS : EXIT_FAILURE;
}
