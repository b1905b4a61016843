#include "level/Root.h"

#include "core/FirstScene.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "level/props/VisualUpgrades.h"
#include "world/places/CustomerTarget.h"

template class Registered<Root::Root>;

void Root::Root::Describe(Class<Root>& table) {
    table.Field<&Root::customerGlobalSpawnPoint>();
    table.Field<&Root::customerGlobalDespawnPoint>();
    table.Field<&Root::customerGlobalForceDespawnPoint>();
    table.Field<&Root::objectsWithUpgrades>();
    table.Field<&Root::objectsWithVisualUpgrades>();
    table.Field<&Root::debugPlayLevelNumber>();
    table.Field<&Root::debugPlayLevelLetter>();
    table.Field<&Root::debugPlayLevelDifficulty>();
}

void Root::Root::OnCreated() {
    if (M::MM()) return;
    MainManager::SceneName = MainManager::MergeLevelID(MainManager::SplitLocationName(object->name),
                                                       std::max(debugPlayLevelNumber, 1), debugPlayLevelLetter);
    MainManager::LevelDifficulty = static_cast<int>(debugPlayLevelDifficulty);
    FirstScene::Load();
}

// A level's story may load other places besides its own.
void Root::Root::OnEnabled() {
    if (M::LM() && MainManager::SplitLocationName(object->name) == M::MM()->LocationNo()) M::LM()->root = this;
}
