#include "core/debug/DebugManager.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/data/Class.h"

template class Registered<DebugManager>;

void DebugManager::Init() {}

void DebugManager::ShowDebugScreen(bool) {}

void DebugManager::Reload() {
    Clean();
    M::MM()->ReplayWithReload();
}
