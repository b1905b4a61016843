#include <cstdlib>
#include <iostream>

#include "check/ContentCheck.h"
#include "core/C.Constants.h"
#include "core/Edition.h"
#include "core/MainManager.h"
#include "core/delivery/DownloadManager.h"
#include "engine/app/App.h"
#include "engine/app/Options.h"
#include "engine/base/Heap.h"
#include "engine/base/Strings.h"
#include "engine/resources/Content.h"
#include "engine/scene/Scenes.h"
#include "level/LevelStart.h"
#include "packing/ContentPacker.h"

namespace {

constexpr int BAD_USAGE = 2;

#ifndef MARRAM_PACKAGES  // only a package build has it
#define MARRAM_PACKAGES ""
#endif
constexpr std::string_view PACKAGE_BUILD = MARRAM_PACKAGES;

// Game code reads them through `Options`.
constexpr Option OPTIONS[] = {
    {"edition", "premium|f2p", "which edition to play; each has its own saved games (premium)"},
    {"debug", "", "show the log, and switch the developer tools on"},
    {"controller", "on|off", "show what a controller or the keys have in focus, or never (when one is plugged in)"},
    {"no-splash", "", "leave out the splash screens"},
    {"data", "DIR", "keep saved games and settings in this folder"},
    {"reachability", "none|carrier|local", "the kind of network that the game believes it has (local)"},
    {"time-service", "URL", "ask this address for the date, in place of the machine's clock"},
    {"drive", "FILE|-", "play without a window, by the commands of a file (docs/driving.md)"},
    {"shots", "DIR", "save the pictures of a driven run in this folder"},
    {"content", "DIR", "lay this folder over the content; may be given several times"},
    {"scene", "NAME|LEVEL", "begin with this scene in place of the first, or with --debug in this level: 1_3"},
    {"packages", "DIR", "play the content packages in this folder, which --pack has written"},
    {"seed", "N", "make chance repeat; a driven run has the seed 1 unless told another"},
    {"check-content", "", "look for mistakes in the content, and list them (docs/content-check.md)"},
    {"pack", "DIR", "write the content into this folder as a package build has it (docs/core.md)"},
    {"milestones", "", "tell when the first picture and the first content are on the screen"},
    {"version", "", "show the version"},
    {"help", "", "show this list"},
};

// A package build, or an ordinary one that plays as one.
void ChooseContent() {
    if (Options::Has("packages")) Content::SetHome(std::filesystem::absolute(Options::Get("packages")));
    C::IF_LOAD_ASSETS_FROM_BUNDLES = Options::Has("packages") || !PACKAGE_BUILD.empty();
    C::IF_FORCE_STREAMING_ASSETS = PACKAGE_BUILD == "shipped";
}

// A level is no scene: the first one leads there. Answers what is wrong.
std::optional<std::string> ChooseStart() {
    const std::string name = Options::Get("scene");
    if (!LevelId(name).location) return {};
    if (!Options::Has("debug")) return Concat("--scene ", name, " begins in a level, and so needs --debug too");
    MainManager::SceneName = name;
    // In premium the player's own stays. Free-to-play has none of its own, as its map asks for one at every start.
    if (Options::Get("edition") != "f2p") MainManager::LevelDifficulty = LevelStart::KEEP_DIFFICULTY;
    Options::Set("scene", Scenes::FIRST);
    return {};
}

int Refuse(std::string_view objection) {
    std::cerr << App::IDENTIFIER << ": " << objection << "\nAll options are listed by --help.\n";
    return BAD_USAGE;
}

bool OpenContent() { return !C::IF_LOAD_ASSETS_FROM_BUNDLES || DownloadManager::OpenFirstPackage(); }

}  // namespace

int main(int count, char** arguments) {
    Heap::SetUp();
    if (const auto objection = Options::Parse(OPTIONS, {arguments + 1, arguments + count})) return Refuse(*objection);
    if (Options::Has("help")) {
        std::cout << "Usage: " << App::IDENTIFIER << " [OPTION]...\n\n" << Options::Help(OPTIONS);
        return EXIT_SUCCESS;
    }
    if (Options::Has("version")) {
        std::cout << App::NAME << ' ' << App::Version() << '\n';
        return EXIT_SUCCESS;
    }
    if (const auto objection = ChooseStart()) return Refuse(*objection);
    ChooseContent();
    if (!App::ApplyOptions()) return BAD_USAGE;
    if (Options::Has("check-content")) return ContentCheck::RunAndPrint();
    if (Options::Has("pack")) return ContentPacker::RunAndPrint(Options::Get("pack"));
    return App::Run(Edition::Chosen().storeFile, OpenContent, C::FULLSCREEN_KEY);
}
