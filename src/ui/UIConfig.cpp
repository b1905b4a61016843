/*
 * Holds the game's skin records and looks up icons and picture names in lists that come from data.
 * Init makes the component the current game skin, empties the records and lets the skin templates
 * it finds fill them; from then on the LanguageSpritesLoaded event refreshes those same templates.
 * The two lookups only read described fields, so they do not depend on Init.
 */
#include "ui/UIConfig.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "ui/UIManager.h"
#include "ui/skins/SkinTemplate.h"
#include "ui/skins/SkinableManager.h"
#include "ui/skins/UILocationConfig.h"

template class Registered<UIConfig>;
template class Registered<UILocationConfig>;

namespace {

constexpr std::string_view MINIGAME_PREVIEW_FILE_EXTENSION = ".png";

}  // namespace

void MinigamePreview::Describe(Class<MinigamePreview>& table) {
    table.Field<&MinigamePreview::levelID>();
    table.Field<&MinigamePreview::imageName>();
}

void UIConfig::UpgradeShopIcons::Describe(Class<UpgradeShopIcons>& table) {
    table.Field<&UpgradeShopIcons::uniqueId>();
    table.Field<&UpgradeShopIcons::basicIcon>();
    table.Field<&UpgradeShopIcons::iconsForLevels>();
}

void UIConfig::Describe(Class<UIConfig>& table) {
    table.Field<&UIConfig::clockType>();
    table.Field<&UIConfig::levelButtonsDefaultScale>();
    table.Field<&UIConfig::defaultLocationMarkerScale>();
    table.Field<&UIConfig::selectedLocationMarkerScale>();
    table.Field<&UIConfig::currentLocationMarkerScale>();
    table.Field<&UIConfig::lockedLocationMarkerScale>();
    table.Field<&UIConfig::unlockedLocationMarkerScale>();
    table.Field<&UIConfig::maxLevelButtonsPerNavbarPage>();
    table.Field<&UIConfig::boosterDefaultLockSprite>();
    table.Field<&UIConfig::boosterShopGameplayIcon>();
    table.Field<&UIConfig::upgradeShopIcons>();
    table.Field<&UIConfig::minigamePreviews>();
    table.Field<&UIConfig::payoutSpritesFlying>();
}

void UIConfig::Init() {
    // Set before the templates initialise, so that one that asks the manager for the game skin
    // gets this one.
    M::UI()->skinableManager->gameSkin = this;
    _records = {};
    const auto templates = Scenes::FindAll<Root::SkinTemplate>();
    // Only the templates found now are kept, so one created later takes no part in the refresh.
    _skinTemplates.assign(templates.begin(), templates.end());
    for (Root::SkinTemplate* skinTemplate : templates) skinTemplate->Init();
    M::EM()->LanguageSpritesLoaded.Subscribe(this, &UIConfig::RefreshTemplates);
}

void UIConfig::RefreshTemplates() {
    // The list holds Refs, so a template destroyed since Init reads as null and is skipped.
    for (Root::SkinTemplate* skinTemplate : _skinTemplates)
        if (skinTemplate) skinTemplate->Refresh();
}

Asset<Sprite> UIConfig::GetIconForUpgrade(std::string_view uniqueId, int levelIndex) const {
    const auto icons = std::ranges::find(upgradeShopIcons, uniqueId, &UpgradeShopIcons::uniqueId);
    if (icons == upgradeShopIcons.end()) {
        DebugManager::LogError(Concat("Couldn't find upgrade id ", uniqueId, " in UIConfig: Upgrade Shop Icons"));
        return nullptr;
    }
    // With three level icons, -1 gives the basic icon and 0 to 2 the icons of levels 1 to 3; 3
    // logs level 4 and gives null, as does -1 without a basic icon, logged as "Basic".
    if (levelIndex < 0 && icons->basicIcon) return icons->basicIcon;
    if (levelIndex >= 0 && levelIndex < std::ssize(icons->iconsForLevels)) return icons->iconsForLevels[levelIndex];
    DebugManager::LogError(
        Concat("(UIConfig: Upgrade Shop Icons) Upgrade ", uniqueId,
               " doesn't have sprite for level: ", levelIndex < 0 ? "Basic" : ToText(levelIndex + 1)));
    return nullptr;
}

std::string UIConfig::GetMinigamePreviewName(std::string_view levelID) const {
    const auto preview = std::ranges::find(minigamePreviews, levelID, &MinigamePreview::levelID);
    if (preview == minigamePreviews.end()) return "";
    // Any dot counts as an ending: "frog" becomes "frog.png", while "frog.jpg" stays as it is.
    const bool hasEnding = preview->imageName.find('.') != std::string::npos;
    return Concat(preview->imageName, hasEnding ? "" : MINIGAME_PREVIEW_FILE_EXTENSION);
}
