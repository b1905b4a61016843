/*
 * Times whole frames of the main menu, the map and the loading screen. Menus opens an offscreen
 * screen, starts the game, waits for the main menu and then calls the function it was given to
 * bring up what is measured. Some frames pass before the timing, so that the change of screens is
 * not counted. If the main menu does not come, the case fails but still passes through the resets
 * at the end.
 */
#include <benchmark/benchmark.h>

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/app/Frame.h"
#include "engine/app/Options.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Scenes.h"
#include "ui/UIManager.h"
#include "ui/menus/LoadingMenu.h"

namespace {

constexpr int SETTLING_FRAMES = 90, MOST_WAITING_FRAMES = 3000;

// Answers false after 3,000 frames, so a game that hangs on its way cannot hold up the run.
bool AwaitContent(ContentType content) {
    for (int frame = 0; frame < MOST_WAITING_FRAMES; ++frame) {
        Frame::RunFixed();
        if (M::MM()->GetContentType() == content && !M::MM()->IsLoadingScene()) return true;
    }
    return false;
}

// The main menu is already up when this is called.
void ShowMainMenu() {}

void ShowMap() {
    M::MM()->PlayContent(ContentType::MapMenu, ContentType::MainMenu);
    AwaitContent(ContentType::MapMenu);
}

void ShowLoading() {
    M::UI()->HideMenus();
    M::UI()->ShowBackground(ContentType::None, ContentType::None);
    M::UI()->loadingMenu->Enable();
    M::UI()->loadingMenu->ShowLoadingVisuals();
    // No load runs behind the screen, so nothing here moves the bar on from nine tenths while it
    // is measured.
    M::UI()->loadingMenu->SetProgress(.9f);
}

// Whole frames of the real game at 1280 x 720, drawing included. Free-to-play opens no popup over the main menu.
void Menus(benchmark::State& state, void (*show)()) {
    if (!Screen::Open({.offscreen = true})) return state.SkipWithError("nothing can be drawn");
    Options::Set("no-splash");
    Options::Set("edition", "f2p");
    Scenes::LoadNow(Scenes::FIRST);
    if (AwaitContent(ContentType::MainMenu)) {
        show();
        for (int frame = 0; frame < SETTLING_FRAMES; ++frame) Frame::RunFixed();
        for (auto _ : state) Frame::RunFixed();
    } else {
        state.SkipWithError("the main menu does not come");
    }
    Frame::Reset();
    M::Reset();
    MainManager::ResetStatics();
    Options::Reset();
    Screen::Close();
}
BENCHMARK_CAPTURE(Menus, main, ShowMainMenu)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(300);
BENCHMARK_CAPTURE(Menus, map, ShowMap)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(300);
BENCHMARK_CAPTURE(Menus, loading, ShowLoading)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(300);

}  // namespace
