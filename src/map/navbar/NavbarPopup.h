#pragma once

#include <map>

#include "map/navbar/NavbarPages.h"
#include "ui/Popup.h"

class Canvas;
class LevelButton;
class LocationInfoPanel;
class NavbarPagedView;
class Notification;

struct NavbarOpening {
    std::string levelName = {};      // on whose page it opens, in place of the location's
    std::string nextLevelName = {};  // to whose page it moves when the score has been shown
    bool showButtonsPanel = true;    // else the location's panel stands alone
};

// The bar of level buttons at the foot of the map, a page a chapter.
class NavbarPopup : public Popup {
public:
    // Building and opening: NavbarPopup.cpp

    void Init() override;
    using Popup::Open;
    void Open(const std::string& location, const NavbarOpening& opening = {});
    void OnClose() override;
    void OnViewReturn() override {}

    void CreateAllButtons();  // from the profile
    void ClearLevelButtons();
    void SetButtonsPanelActive(bool active);
    LevelButton* GetLevelButton(std::string_view levelId) const;  // may be none

    bool IsFullyOpened() const { return IsListed() && _showsButtons; }
    int GetCurrentPage() const;
    std::string GetLocationNameFromPage(int page) const { return _pages.GetLocationNameFromPage(page); }
    void SetPageFromLevelName(std::string_view levelId) { TurnTo(_pages.GetPageFromLevelName(levelId)); }
    void SetPageFromLocationName(std::string_view location) { TurnTo(_pages.GetPageFromLocationName(location)); }

    void SetLocationInfoPanel(const std::string& location, bool locationUnlocked);
    void RefreshLocationInfoButtonReward();

    void OpenUpgradesShop();
    bool UpgradeShopNotificationActive() const { return _upgradesWait; }
    static bool UpgradesToPurchaseAvailable(int locationNumber);

    // From a level's button to the next: NavbarPopup.Sequences.cpp

    void OnLevelButtonClick(const std::string& levelId);
    bool IsPlayingScore() const;
    void UnlockLevel(const std::string& levelId);

    bool scoreAnimated = false;        // the result of the last level has been shown on its button
    bool canOpenUpgradesShop = false;  // for the location that is shown

    Ref<LocationInfoPanel> locationInfoPanel;
    Ref<NavbarPagedView> pagedView;
    Ref<Canvas> buttonsPanel;
    Ref<Object> pageTemplate;  // its first child takes the buttons
    Ref<LevelButton> levelButtonTemplate, mysteryButtonTemplate;
    float smallButtonSize = .8f, activeButtonScale = 1.15f, lockedButtonScale = .9f;  // factors
    Ref<Button> chaptersButton, upgradeButton;                                        // these may be none
    Ref<Notification> upgradeButtonNotification;

    static void Describe(Class<NavbarPopup>& table);

private:
    void CreateButton(const std::string& levelId, const NavbarPages::Page& page, Object& row);
    void TurnTo(int page);
    void OnSelectionPageChangeEnd(int page);
    SelectableObject* PlaceToGoOn(int page) const;
    void OfferFocus(int page) const;
    void OpenChapters();

    void StartScoreSequence(const std::string& levelId);
    void OnScoreAnimationEnd(const std::string& levelId);
    void EndScoreSequence();
    void MoveOnFrom(const std::string& levelId);
    Routine OnLastEpisodeLevelCompleted();
    static void CheckForUnlockLevelRewards(const std::string& levelId);

    NavbarPages _pages;
    std::map<std::string, Ref<LevelButton>, std::less<>> _levelButtons;
    Ref<LevelButton> _scoringButton;
    std::function<void()> _onButtonUnlockCallback;  // the move to the next level's page
    bool _blocksInput = false;
    bool _showsButtons = true;
    bool _upgradesWait = false;
};
