#include "meta/daily/DailyTasksManager.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "map/overview/MapMenu.h"
#include "ui/UIManager.h"

template class Registered<DailyTasksManager>;

bool DailyTasksManager::DailyTasksUnlocked() {
    return PlayerProfile::GetLevelNumber(M::PP()->GetCurrentSingleplayerLevel(), true) >=
           PlayerProfile::GetLevelNumber(MainManager::Config->dailyTasksUnlockLevel, true);
}

void DailyTasksManager::UnlockDailyTasks() {
    if (const Button* const button = M::UI()->mapMenu->dailyTasksButton) button->object->SetActive(true);
}
