#include "presentation/hud/IngameMenu.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "ui/UIManager.h"
#include "ui/popups/SettingsPopup.h"
#include "ui/widgets/Text.h"

template class Registered<IngameMenu>;

void IngameMenu::Describe(Class<IngameMenu>& table) {
    table.Base<Menu>();
    table.Field("placeName", &IngameMenu::placeName);
    table.Operation("OpenSettings", [](IngameMenu&) { M::UI()->settingsPopup->Open(); });
}

void IngameMenu::Init() {
    Menu::Init();
    placeName->SetKey(PlayerProfile::GetLocationNameFromLevelName(M::MM()->LevelID()));
}
