#include "level/Root.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"

template class Registered<Root::Root>;

void Root::Root::Describe(Class<Root>& table) {
    table.Field("debugPlayLevelNumber", &Root::debugPlayLevelNumber);
    table.Field("debugPlayLevelLetter", &Root::debugPlayLevelLetter);
    table.Field("debugPlayLevelDifficulty", &Root::debugPlayLevelDifficulty);
}

void Root::Root::OnCreated() {
    if (M::MM()) return;
    MainManager::SceneName = MainManager::MergeLevelID(MainManager::SplitLocationName(object->name),
                                                       std::max(debugPlayLevelNumber, 1), debugPlayLevelLetter);
    MainManager::LevelDifficulty = static_cast<int>(debugPlayLevelDifficulty);
    Scenes::Restart();
}
