#include "ui/UIManager.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "input/ButtonBlocker.h"
#include "map/ChapterPopup.h"
#include "map/NavbarPopup.h"
#include "meta/economy/CurrencyCanvas.h"
#include "ui/menus/LoadingMenu.h"
#include "ui/popups/ConfirmationPopup.h"

template class Registered<UIManager>;

void UIManager::Describe(Class<UIManager>& table) {
    table.Field("mainMenu", &UIManager::mainMenu);
    table.Field("mapMenu", &UIManager::mapMenu);
    table.Field("gamePlayMenu", &UIManager::gamePlayMenu);
    table.Field("collectiblesMenu", &UIManager::collectiblesMenu);
    table.Field("storyAchievementsMenu", &UIManager::storyAchievementsMenu);
    table.Field("loadingMenu", &UIManager::loadingMenu);
    table.Field("confirmationPopup", &UIManager::confirmationPopup);
    table.Field("changeProfilePopup", &UIManager::changeProfilePopup);
    table.Field("newProfilePopup", &UIManager::newProfilePopup);
    table.Field("chapterPopup", &UIManager::chapterPopup);
    table.Field("navbarPopup", &UIManager::navbarPopup);
    table.Field("currencyCanvas", &UIManager::currencyCanvas);
    table.Field("buttonBlocker", &UIManager::buttonBlocker);
    table.Field("curtain", &UIManager::curtain);
}

void UIManager::Init() {
    _initialized = true;
    M::EM()->OnUIInitialized();
}

void UIManager::ShowMenu(ContentType content, ContentType) {
    HideMenus();
    currentMenu = MenuOf(content);
    if (!currentMenu) return DebugManager::Log("content type to load not set or menu not found");
    currentMenu->Enable();
    M::EM()->OnMenuShown(currentMenu, content);
}

Menu* UIManager::MenuOf(ContentType content) const {
    using enum ContentType;
    if (content == MainMenu) return mainMenu;
    if (content == MapMenu) return mapMenu;
    if (content == Collectibles) return collectiblesMenu;
    if (content == StoryAchievements) return storyAchievementsMenu;
    return content >= GamePlay && content <= CutsceneCredits ? gamePlayMenu.Get() : nullptr;
}

void UIManager::HideMenus() {
    for (Menu* menu : {mainMenu, mapMenu, gamePlayMenu, collectiblesMenu, storyAchievementsMenu}) menu->Disable();
    loadingMenu->Disable();
    currentMenu = nullptr;
}

void UIManager::CloseOpenPopups() {
    std::erase(openPopups, nullptr);
    for (const Ref<Popup>& popup : std::vector(openPopups)) popup->Close();
}

void UIManager::FadeOut(float) { curtain->SetActive(true); }
void UIManager::FadeIn(float) { curtain->SetActive(false); }
