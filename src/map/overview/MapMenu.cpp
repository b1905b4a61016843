/*
 * Runs the map's menu: its buttons, their notifications, the episode labels, and what happens when
 * the map is entered or left. MENU_BUTTONS ties each button to its visibility and its action, and
 * Describe, OnFirstFrame and ShowButtons go through it. Enable first settles the current episode,
 * then shows the buttons and lets Menu::Enable do its part, and refreshes notifications, labels
 * and currencies last. Disable clears up the map before the base class takes over. What is shown
 * depends on free-to-play, on episodes and on multiplayer.
 */
#include "map/overview/MapMenu.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/delivery/DownloadManager.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "input/slots/SelectableMap.h"
#include "input/tutorials/TutorialDynamicObject.h"
#include "map/chapters/ChapterPopup.h"
#include "map/journal/StoryJournalPopup.h"
#include "map/navbar/NavbarPopup.h"
#include "map/overview/EnvironmentPopup.h"
#include "map/overview/MapManager.h"
#include "map/overview/Notification.h"
#include "map/overview/Route.h"
#include "map/results/BriefingPopup.h"
#include "meta/achievements/AchievementsPopup.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/daily/DailyTasksPopup.h"
#include "meta/daily/TimeManager.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/shop/ShopPopup.h"
#include "ui/UIManager.h"
#include "ui/popups/SettingsPopup.h"
#include "ui/widgets/Text.h"

template class Registered<MapMenu>;

namespace {

bool HasAchievements() { return C::IF_ENABLE_ACHIEVEMENTS && !M::PP()->GetUnlockedAchievements(true).empty(); }

bool HasCollectibles() {
    const std::string& required = C::COLLECTIBLES_REQUIRED_LEVEL;
    // A profile without data for the required level gets the button too; with data, the level has
    // to be completed.
    return C::IF_ENABLE_COLLECTIBLES && (!M::PP()->GetLevelData(required) || M::PP()->IsLevelCompleted(required));
}

// The last episode that lies open and has not been seen to open; else the current one.
std::string NewestEpisode() {
    PlayerProfile& profile = *M::PP();
    // `previous` is kept across seasons, so the first episode of a season depends on the last of
    // the one before. With episodes 1 to 3, where 1 and 2 are fully unlocked and neither 2 nor 3
    // has been seen to open, `newest` becomes 2 and then 3.
    std::string newest = profile.GetCurrentEpisodeName(), previous;
    for (const SeasonData* season : ProfileContent::Seasons()) {
        for (const Asset<EpisodeData>& episode : season->episodes) {
            if (!episode) continue;
            // The very first episode has none before it, and so does not count as newly open.
            const bool isOpen = !previous.empty() && profile.IsEpisodeFullyUnlocked(previous);
            if (isOpen && !profile.GetEpisodeAnimationUnlockPlayed().Contains(episode->id)) newest = episode->id;
            previous = episode->id;
        }
    }
    return newest;
}

void OpenChapters(MapMenu& menu) {
    M::UI()->chapterPopup->Open();
    MapMenu::StopNotification(menu.chaptersButton, menu.chapterNotification);
}

void VisitCollectibles(MapMenu& menu) {
    M::MM()->PlayContent(ContentType::Collectibles, ContentType::MapMenu);
    MapMenu::StopNotification(menu.collectiblesButton, menu.collectiblesNotification);
}

void ToggleAchievements(MapMenu& menu) {
    Popup& popup = *M::UI()->achievementsPopup;
    popup.IsListed() ? popup.Close() : popup.Open();
    MapMenu::StopNotification(menu.achievementsButton, menu.achievementsNotification);
}

bool IsAlone() { return !ProfileContent::IsMultiplayer(); }

struct MenuButton {
    const char* field;
    // A pointer to the member, so that one table serves the field's description, the click and the
    // visibility. The button it leads to may be none.
    Ref<Button> MapMenu::*button;
    bool (*isShown)();
    void (*click)(MapMenu& menu);
};
constexpr MenuButton MENU_BUTTONS[] = {
    {"mainMenuButton", &MapMenu::mainMenuButton, [] { return true; }, [](MapMenu&) { M::UI()->settingsPopup->Open(); }},
    {"backButton", &MapMenu::backButton, [] { return true; },
     [](MapMenu&) { M::MM()->PlayContent(ContentType::MainMenu, ContentType::MapMenu); }},
    {"collectiblesButton", &MapMenu::collectiblesButton, [] { return HasCollectibles() && IsAlone(); },
     VisitCollectibles},
    {"achievementsButton", &MapMenu::achievementsButton, [] { return HasAchievements() && IsAlone(); },
     ToggleAchievements},
    {"chaptersButton", &MapMenu::chaptersButton, Route::GoesByEpisode, OpenChapters},
    {"storyJournalButton", &MapMenu::storyJournalButton, [] { return !C::IF_ENABLE_FREE_TO_PLAY; },
     [](MapMenu&) { M::UI()->storyJournalPopup->Open("all"); }},
    {"mainShopButton", &MapMenu::mainShopButton, [] { return C::IF_ENABLE_FREE_TO_PLAY; },
     [](MapMenu&) { M::UI()->shopPopup->OpenMainShopCurrency(); }},
    {"dailyTasksButton", &MapMenu::dailyTasksButton,
     [] { return C::IF_ENABLE_FREE_TO_PLAY && DailyTasksManager::DailyTasksUnlocked(); },
     [](MapMenu&) { M::UI()->dailyTasksPopup->Open(); }},
    {"chapterTitlePanelButton", &MapMenu::chapterTitlePanelButton, [] { return true; }, OpenChapters},
};

}  // namespace

void MapMenu::Describe(Class<MapMenu>& table) {
    table.Base<Menu>();
    for (const MenuButton& row : MENU_BUTTONS) table.Field(row.field, row.button);
    table.Field<&MapMenu::collectiblesNotification>();
    table.Field<&MapMenu::achievementsNotification>();
    table.Field<&MapMenu::chapterNotification>();
    table.Field<&MapMenu::multiplayerAdds>();
    table.Field<&MapMenu::episodeTitleText>();
    table.Field<&MapMenu::episodeSubtitleText>();
    table.Field<&MapMenu::tutorialObjectsParent>();
}

void MapMenu::OnFirstFrame() {
    // The handler keeps a reference to the row, which stays valid because the table has static
    // storage.
    for (const MenuButton& row : MENU_BUTTONS)
        if (Button* const button = this->*row.button)
            button->onClick.Subscribe(this, [this, &row] { row.click(*this); });
}

// The episode is settled before `Menu::Enable`, which has the bar built for it. What the day brings comes after it, or
// the menu would take the players' input back.
void MapMenu::Enable() {
    const UIManager& ui = *M::UI();
    Route::OpenTheWay();
    // After a level the map opens on that level's episode, and otherwise in premium on that of the
    // next level. In free-to-play the current episode is kept.
    if (Route::CameFromLevel()) {
        M::PP()->EnterEpisodeOf(Route::PlayedLevel());
    } else if (!C::IF_ENABLE_FREE_TO_PLAY) {
        RefreshCurrentEpisode();
    }

    ShowButtons();
    ui.journalPopup->Close(true);
    ui.briefingPopup->Close(true);
    Menu::Enable();
    const bool onMap = M::MM()->GetContentType() == ContentType::MapMenu;
    // The daily check needs the map itself to be the content, and a connection.
    if (C::IF_ENABLE_FREE_TO_PLAY && onMap && !DownloadManager::NoConnectionDetected()) M::TimeManager()->DailyCheck();
    HandleNotifications();
    UpdateEpisodeLabels();
    const bool isCovered = ui.preservedPopup != nullptr;  // by what opens again after a scene
    // With a popup already back, the currencies are shown but not on top.
    C::IF_ENABLE_FREE_TO_PLAY ? ui.currencyCanvas->Show(true, !isCovered) : ui.currencyCanvas->Hide();
}

void MapMenu::Init() {
    const UIManager& ui = *M::UI();
    Menu::Init();
    ui.briefingPopup->Init();
    ui.navbarPopup->CreateAllButtons();
    ui.chapterPopup->Init();
}

// A sequence on a level button would go on unseen, and hand out its rewards over another content.
void MapMenu::Disable(std::function<void()> onFinish) {
    // A menu that is already hidden has nothing to clear up, but the base class still gets the
    // call, and with it `onFinish`.
    if (object->IsActiveSelf()) {
        const UIManager& ui = *M::UI();
        ui.navbarPopup->ClearLevelButtons();
        ui.enviroPopup->Close(true);
        ui.currencyCanvas->Hide();
        for (TutorialDynamicObject* notice : object->FindAllBelow<TutorialDynamicObject>()) notice->Hide();
    }
    Menu::Disable(std::move(onFinish));
}

void MapMenu::ShowButtons() const {
    for (const MenuButton& row : MENU_BUTTONS)
        if (const Button* const button = this->*row.button) button->object->SetActive(row.isShown());
    // The title panel stays visible without episodes, but cannot be clicked then.
    if (chapterTitlePanelButton) chapterTitlePanelButton->interactable = Route::GoesByEpisode();
    if (episodeSubtitleText) episodeSubtitleText->object->SetActive(Route::GoesByEpisode());
    if (multiplayerAdds) multiplayerAdds->SetActive(!IsAlone());
}

void MapMenu::HandleNotifications() {
    PlayerProfile& profile = *M::PP();
    HandleAchievementNotification();
    if (HasCollectibles()) {
        const int price = profile.GetCheapestCollectiblePrice();
        // The sentinel is ruled out first, as it is no price. A balance equal to the price is
        // enough: 50 for a price of 50 starts the notification, 49 does not.
        HandleButtonNotification(
            collectiblesButton, collectiblesNotification,
            price != PlayerProfile::NO_COLLECTIBLE_FOR_SALE && profile.GetPremiumCurrency() >= price);
    }
    // NewestEpisode falls back to the current episode, so the two differ only if another one has
    // opened unseen.
    if (C::IF_ENABLE_FREE_TO_PLAY)
        HandleButtonNotification(chaptersButton, chapterNotification,
                                 NewestEpisode() != profile.GetCurrentEpisodeName());
}

// The first one may be unlocked on the map itself.
void MapMenu::HandleAchievementNotification() {
    if (!HasAchievements()) return;
    // ShowButtons may have hidden it on entering, when nothing was unlocked yet.
    if (achievementsButton) achievementsButton->object->SetActive(IsAlone());
    const PlayerProfile& profile = *M::PP();
    // It runs while more achievements are unlocked than seen, such as 3 against 2; a click on the
    // button stops it through ToggleAchievements.
    HandleButtonNotification(achievementsButton, achievementsNotification,
                             profile.GetUnlockedAchievements(false).size() > profile.GetSeenAchievements(false).size());
}

void MapMenu::HandleButtonNotification(const Button* button, Notification* notification, bool condition) {
    // The field may be unset, and then a Notification on the button itself is used; with neither,
    // nothing happens.
    if (!notification && button) notification = button->object->Get<Notification>();
    if (notification) condition ? notification->StartNotification() : notification->StopNotification();
}

void MapMenu::StopNotification(const Button* button, Notification* notification) {
    // This stops it for now; the next HandleNotifications may start it again.
    HandleButtonNotification(button, notification, false);
}

// Follows the chain from the map to its current slot and the station there. A missing link, or a
// station that cannot be selected, falls back to the base class's choice.
SelectableObject* MapMenu::GetDefaultSelectableObject() const {
    const MapManager* const manager = M::UI()->mapManager;
    SelectableMap* const places = manager ? manager->object->Get<SelectableMap>() : nullptr;
    const SelectableSlot* const place = places ? places->FindCurrentSlot() : nullptr;
    SelectableObject* const sign = place ? place->GetActiveStation() : nullptr;
    return HasSelectableObject(sign) && sign->CanBeSelected() ? sign : Menu::GetDefaultSelectableObject();
}

LevelMenuEnvironment* MapMenu::GetCurrentEnviro() const {
    const MapManager* const map = M::UI()->mapManager;
    return map ? map->GetEnvironment(currentEnviroName) : nullptr;
}

// The levels for two belong to no episode.
void MapMenu::UpdateEpisodeLabels() {
    const std::string id = M::PP()->GetCurrentEpisodeName();
    const EpisodeData* const episode = PlayerProfile::GetEpisodeData(id);
    if (episodeTitleText) episodeTitleText->SetKey(!IsAlone() ? "menu_map" : episode ? episode->displayName : "");
    // The subtitle's key is made from the id: "episode_3" gives "episode_3_number".
    if (episodeSubtitleText) episodeSubtitleText->SetKey(episode ? Concat(id, "_number") : "");
}

void MapMenu::RefreshCurrentEpisode() {
    // The next level decides, so the episode moves on as soon as that level lies in another one.
    M::PP()->SetCurrentEpisode(PlayerProfile::GetEpisodeIdFromLevelName(M::PP()->GetNextLevel()));
}
