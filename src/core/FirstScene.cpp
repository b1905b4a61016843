#include "core/FirstScene.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"

namespace {

// Without the manager nothing would ever be seen or heard, not even of this.
Routine GoThere() {
    Scenes::Restart();
    for (int frame = 0; frame < 2; ++frame) co_await NextFrame();
    if (!M::MM()) Log::Error("CRITICAL ERROR: Loading of scene containing Manager.Main failed");
}

}  // namespace

void FirstScene::Load() {
    static RoutineHandle load;
    if (!load.IsRunning()) load = Routines::Start(GoThere());
}
