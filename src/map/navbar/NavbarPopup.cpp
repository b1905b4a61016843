#include "map/navbar/NavbarPopup.h"

#include <ranges>

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/ProfileContent.h"
#include "engine/base/Strings.h"
#include "engine/data/Class.h"
#include "engine/widgets/Canvas.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "input/slots/SelectableMap.h"
#include "map/chapters/ChapterPopup.h"
#include "map/navbar/LevelButton.h"
#include "map/navbar/LocationInfoPanel.h"
#include "map/navbar/NavbarPagedView.h"
#include "map/overview/MapManager.h"
#include "map/overview/MapMenu.h"
#include "map/overview/Notification.h"
#include "map/overview/Route.h"
#include "meta/shop/ShopPopup.h"
#include "ui/UIConfig.h"
#include "ui/UIManager.h"

template class Registered<NavbarPopup>;

void NavbarPopup::Describe(Class<NavbarPopup>& table) {
    table.Base<Popup>();
    table.Field<&NavbarPopup::locationInfoPanel>();
    table.Field<&NavbarPopup::pagedView>();
    table.Field<&NavbarPopup::buttonsPanel>();
    table.Field<&NavbarPopup::pageTemplate>();
    table.Field<&NavbarPopup::levelButtonTemplate>();
    table.Field<&NavbarPopup::mysteryButtonTemplate>();
    table.Field<&NavbarPopup::smallButtonSize>();
    table.Field<&NavbarPopup::activeButtonScale>();
    table.Field<&NavbarPopup::lockedButtonScale>();
    table.Field<&NavbarPopup::chaptersButton>();
    table.Field<&NavbarPopup::upgradeButton>();
    table.Field<&NavbarPopup::upgradeButtonNotification>();
}

void NavbarPopup::Init() {
    Popup::Init();
    pagedView->onSettled.UnsubscribeAll(this);
    pagedView->onSettled.Subscribe(this, &NavbarPopup::OnSelectionPageChangeEnd);
    if (chaptersButton) chaptersButton->onClick.Set(this, &NavbarPopup::OpenChapters);
    if (upgradeButton) upgradeButton->onClick.Set(this, &NavbarPopup::OpenUpgradesShop);
}

void NavbarPopup::CreateAllButtons() {
    ClearLevelButtons();
    _pages = NavbarPages(M::UI()->GameSkin()->maxLevelButtonsPerNavbarPage);
    for (const NavbarPages::Page& page : _pages.All()) {
        Object& copy = *pageTemplate->Copy(pagedView->content);
        copy.name = Concat("Page_", pagedView->content->Children().size());
        for (const std::string& levelId : page.levels) CreateButton(levelId, page, *Ref<Object>(copy.Child(0)));
    }
    pagedView->LayOutPages();

    if (IsListed()) Open(GetLocationNameFromPage(GetCurrentPage()));
    const LevelButton* const played = GetLevelButton(Route::PlayedLevel());
    if (played && played->HasScoreToShow()) StartScoreSequence(Route::PlayedLevel());
}

void NavbarPopup::CreateButton(const std::string& levelId, const NavbarPages::Page& page, Object& row) {
    LevelButton& button = *CopyOf(page.isMystery ? *mysteryButtonTemplate : *levelButtonTemplate, &row);
    button.object->name = levelId;
    button.Init(*Route::RowOf(levelId), page.isMystery, [this, levelId] { OnLevelButtonClick(levelId); });
    const float standing = button.IsCurrent() ? activeButtonScale : button.IsUnlocked() ? 1 : lockedButtonScale;
    button.ChangeButtonScale(M::UI()->GameSkin()->levelButtonsDefaultScale * (page.isCrowded ? smallButtonSize : 1) *
                             standing);
    _levelButtons[levelId] = &button;
}

// A sequence that is cut short counts as shown, or its boosters would be granted again.
void NavbarPopup::ClearLevelButtons() {
    if (IsPlayingScore()) EndScoreSequence();
    pagedView->RemoveAllPages();
    _pages = {};
    _levelButtons.clear();
    _onButtonUnlockCallback = {};
}

LevelButton* NavbarPopup::GetLevelButton(std::string_view levelId) const {
    const auto found = _levelButtons.find(levelId);
    return found != _levelButtons.end() ? found->second.Get() : nullptr;
}

void NavbarPopup::Open(const std::string& location, const NavbarOpening& opening) {
    const bool hadButtons = IsFullyOpened();
    if (!IsListed()) Open();
    SetButtonsPanelActive(opening.showButtonsPanel);
    _onButtonUnlockCallback = {};
    if (_showsButtons) {
        const int page = _pages.Has(opening.levelName) ? _pages.GetPageFromLevelName(opening.levelName)
                                                       : _pages.GetPageFromLocationName(location);
        if (!hadButtons) pagedView->JumpToPage(page);
        if (!IsPlayingScore() || hadButtons) pagedView->GoToPage(page);  // which settles, also where it stands
        if (_pages.Has(opening.nextLevelName) && _pages.GetPageFromLevelName(opening.nextLevelName) != page)
            _onButtonUnlockCallback = [this, next = opening.nextLevelName] { SetPageFromLevelName(next); };
    }
    SetLocationInfoPanel(location, _showsButtons);
    if (!_showsButtons) OfferFocus(GetCurrentPage());
}

// Unseen, its buttons take neither a press nor the focus.
void NavbarPopup::SetButtonsPanelActive(bool active) {
    _showsButtons = active;
    buttonsPanel->SetEnabled(active);
}

// A focus within it goes back to the place that it has shown, and not to the nearest one.
void NavbarPopup::OnClose() {
    Popup::OnClose();
    MapMenu& menu = *M::UI()->mapMenu;
    menu.startSlot = nullptr;
    MapManager* const map = M::UI()->mapManager;
    if (!map) return;
    const SelectableObject* const focus = M::IN()->GetAllControllers().front()->CurSelectedObject();
    const LocationMarker* const place = map->selectedLocationMarker;
    if (place && focus && focus->object->IsWithin(object) && M::IN()->CurrentView() == &menu)
        M::IN()->SetSelectableObject(0, place->locationButton->object->Get<SelectableObject>());
    map->DisactivateActiveLocationMarker();
}

int NavbarPopup::GetCurrentPage() const { return pagedView->CurrentPage(); }

void NavbarPopup::TurnTo(int page) {
    if (page != GetCurrentPage()) pagedView->GoToPage(page);
}

// Where the bar holds all episodes, the page decides which is the current one.
void NavbarPopup::OnSelectionPageChangeEnd(int page) {
    OfferFocus(page);
    const std::string level = _pages.GetLevelFromPage(page);
    if (Route::GoesByEpisode() || level.empty() || M::MM()->GetContentType() != ContentType::MapMenu) return;
    M::PP()->SetCurrentEpisode(PlayerProfile::GetEpisodeIdFromLevelName(level));
    M::UI()->mapMenu->UpdateEpisodeLabels();
    M::UI()->mapManager->ShowEnvironmentOf(level, false);
}

// The level that the player is at; without the levels, the way to the episodes. May be none.
SelectableObject* NavbarPopup::PlaceToGoOn(int page) const {
    if (!_showsButtons) return chaptersButton ? chaptersButton->object->Get<SelectableObject>() : nullptr;
    const auto pages = pagedView->Pages();
    SelectableMap* const levels = page < std::ssize(pages) ? pages[page]->Get<SelectableMap>() : nullptr;
    const SelectableSlot* const slot = levels ? levels->FindCurrentSlot() : nullptr;
    return slot && !slot->selectableObjects.empty() ? slot->selectableObjects.front().Get() : nullptr;
}

// Whoever plays by controller goes on there, unless the focus itself has turned the page.
void NavbarPopup::OfferFocus(int page) const {
    SelectableObject* const target = PlaceToGoOn(page);
    const PlayerController& player = *M::IN()->GetAllControllers().front();
    const SelectableObject* const focus = player.CurSelectedObject();
    MapMenu& map = *M::UI()->mapMenu;
    if (!IsListed() || !target || M::IN()->CurrentView() != &map) return;
    map.startSlot = target;
    if (!InputManager::UsesController() || player.HidesFocus()) return;
    if (focus && focus->object->IsWithin(pagedView->object)) return;
    map.RefreshView();
    M::IN()->SetSelectableObject(0, target);
}

void NavbarPopup::SetLocationInfoPanel(const std::string& location, bool locationUnlocked) {
    const LocationProgress progress = LocationProgress::Of(location);
    canOpenUpgradesShop = C::IF_ENABLE_FREE_TO_PLAY && !progress.isMystery;
    _upgradesWait =
        canOpenUpgradesShop && UpgradesToPurchaseAvailable(PlayerProfile::GetLocationNumberFromName(location));
    if (upgradeButton) upgradeButton->object->SetActive(canOpenUpgradesShop && locationUnlocked);
    MapMenu::HandleButtonNotification(upgradeButton, upgradeButtonNotification, _upgradesWait);
    if (chaptersButton) chaptersButton->object->SetActive(!progress.isMystery && !ProfileContent::IsMultiplayer());
    locationInfoPanel->Init(location, progress, locationUnlocked);
}

void NavbarPopup::RefreshLocationInfoButtonReward() { locationInfoPanel->RefreshReward(); }

void NavbarPopup::OpenChapters() {
    const UIManager& ui = *M::UI();
    ui.chapterPopup->episodeIDToMaximizeFor =
        M::PP()->GetEarliestUnfinishedEpisodeOnLocation(locationInfoPanel->currentLocationName);
    ui.chapterPopup->Open();
    MapMenu::StopNotification(chaptersButton, ui.mapMenu->chapterNotification);
}

void NavbarPopup::OpenUpgradesShop() {
    const int location = PlayerProfile::GetLocationNumberFromName(GetLocationNameFromPage(GetCurrentPage()));
    M::UI()->shopPopup->OpenUpgradesShop(location);
    _upgradesWait = false;  // they have been seen
    MapMenu::StopNotification(upgradeButton, upgradeButtonNotification);
}

// One that comes with the current level counts whatever it costs.
bool NavbarPopup::UpgradesToPurchaseAvailable(int locationNumber) {
    const PlayerProfile& profile = *M::PP();
    return std::ranges::any_of(ProfileContent::UpgradeRows() | std::views::values, [&](const UpgradesSheetData& offer) {
        if (ParseInt(offer.locationNumber) != locationNumber) return false;
        if (offer.unlockLevel == profile.GetCurrentSingleplayerLevel()) return true;
        if (!ProfileContent::HasReached(offer.unlockLevel)) return false;
        const int step = profile.GetBoughtUpgrades().Get(offer.uniqueId, -1) + 1;
        return step < offer.MaxLevel() && offer.GetCost(step) >= 1 &&
               offer.GetCost(step) < profile.GetVirtualCurrency();
    });
}
