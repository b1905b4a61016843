#pragma once

#include "core/ContentType.h"
#include "engine/scene/Component.h"

class ButtonBlocker;
class ChapterPopup;
class ConfirmationPopup;
class CurrencyCanvas;
class LoadingMenu;
class Menu;
class NavbarPopup;
class Popup;

// The hub of the interface: menus, popups and the curtain.
class UIManager : public Component {
public:
    void Init();
    bool Initialized() const { return _initialized; }

    void ShowMenu(ContentType content, ContentType sourceContent);
    void ShowBackground(ContentType /*content*/, ContentType /*sourceContent*/) {}
    void HideMenus();
    void CloseOpenPopups();
    void Clear() {}
    void OnLoadGameContent() {}

    void FadeOut(float seconds);
    void FadeIn(float seconds);
    void UnlockCurtain() {}

    Ref<Menu> mainMenu, mapMenu, gamePlayMenu, collectiblesMenu, storyAchievementsMenu, currentMenu;
    Ref<LoadingMenu> loadingMenu;
    Ref<ConfirmationPopup> confirmationPopup;
    Ref<Popup> changeProfilePopup, newProfilePopup;
    Ref<ChapterPopup> chapterPopup;
    Ref<NavbarPopup> navbarPopup;
    Ref<CurrencyCanvas> currencyCanvas;
    Ref<ButtonBlocker> buttonBlocker;
    Ref<Object> curtain;

    std::vector<Ref<Popup>> openPopups;  // the oldest first
    Ref<Popup> preservedPopup;

    static void Describe(Class<UIManager>& table);

private:
    Menu* MenuOf(ContentType content) const;

    bool _initialized = false;
};
