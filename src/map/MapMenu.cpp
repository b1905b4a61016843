#include "map/MapMenu.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/LevelSheet.h"
#include "engine/data/Class.h"
#include "ui/widgets/Text.h"

template class Registered<MapMenu>;

void MapMenu::Describe(Class<MapMenu>& table) {
    table.Base<Menu>();
    table.Field("placeName", &MapMenu::placeName);
    table.Field("levelName", &MapMenu::levelName);
    table.Operation("PlayCurrentLevel", [](MapMenu&) { M::MM()->PlayCurrentLevel(); });
}

void MapMenu::Init() {
    Menu::Init();
    const std::string level = M::PP()->GetNextLevel();
    const LevelSheetData* const row = M::MM()->levelSheet->rows.Find(level);
    placeName->SetKey(PlayerProfile::GetLocationNameFromLevelName(level));
    levelName->SetText(row ? Concat(M::LANG()->Item("level"), ' ', row->levelOrder) : "");
}
