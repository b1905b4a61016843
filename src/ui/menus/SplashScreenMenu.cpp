#include "ui/menus/SplashScreenMenu.h"

#include "core/MainManager.h"
#include "engine/data/Class.h"

template class Registered<SplashScreenMenu>;

void SplashScreenMenu::OnFirstFrame() { MainManager::splashAssetsReady = MainManager::splashScreensDone = true; }
