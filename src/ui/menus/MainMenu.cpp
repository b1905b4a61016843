/*
 * Decides which widgets of the main menu are shown and which popups open, and takes the player
 * from here to the map. Play sets the single-player mode and leaves at once. The two-player button
 * may first show a card with the keys: its close buttons lead on to the map, while stepping back
 * from it restores single play. Both ways end in one routine, which plays the send-off, waits for
 * it and then switches menu and background. Clicks that would open a popup or start a game are
 * ignored while the manager is between contents.
 */
#include "ui/menus/MainMenu.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "core/config/IPublishingManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "input/InputManager.h"
#include "input/PlayerControllerApplet.h"
#include "map/overview/Route.h"
#include "ui/MenuBackground.h"
#include "ui/UIManager.h"
#include "ui/popups/ChangeProfilePopup.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/LanguagePopup.h"
#include "ui/popups/NewProfilePopup.h"
#include "ui/popups/PrivacyPolicyPopup.h"
#include "ui/popups/SettingsPopup.h"

template class Registered<MainMenu>;

namespace {

constexpr auto GUIDE_NAME = "MainMenuAnimation", GUIDE_ANIMATION = "signToCity";

IPublishingManager& Publishing() { return *M::CFG()->publishingManager; }

// Unset references are skipped, so widgets that a scene may lack can stand in the lists.
void SetShown(std::initializer_list<const Component*> widgets, bool shown) {
    for (const Component* widget : widgets)
        if (widget) widget->object->SetActive(shown);
}

// Once the player is on the way, it would end up over what comes next.
void OpenHere(Popup& popup) {
    if (!M::MM()->IsBetweenContents()) popup.Open();
}

// Neither a keyboard nor a controller has been touched, and there is no mouse that would come with a keyboard.
bool HasOnlyFingers() { return !InputManager::UsesController() && (Input::TouchCount() > 0 || !Input::HasPointer()); }

// Answers how many seconds it takes; 0 for a guide that cannot play it.
float SendOff(const Object& guide) {
    Skeleton* const skeleton = guide.Get<Skeleton>();
    // A duration of 0 lets the caller wait on the result without asking whether anything plays.
    if (!skeleton || !skeleton->Play(GUIDE_ANIMATION, false)) return 0;
    return skeleton->Current()->animation->duration;
}

}  // namespace

void MainMenu::Describe(Class<MainMenu>& table) {
    table.Base<Menu>();
    table.Field<&MainMenu::welcomeText>();
    table.Field<&MainMenu::playerName>();
    table.Field<&MainMenu::logo>();
    table.Field<&MainMenu::plusMinusSwitchIcon>();
    table.Field<&MainMenu::playButton>();
    table.Field<&MainMenu::multiplayerButton>();
    table.Field<&MainMenu::changeProfileButton>();
    table.Field<&MainMenu::settingsButton>();
    table.Field<&MainMenu::languageButton>();
    table.Field<&MainMenu::publisherServicesButton>();
    table.Field<&MainMenu::cloudSaveButton>();
    table.Field<&MainMenu::otherGamesButton>();
    table.Field<&MainMenu::profileRect>();
    table.Field<&MainMenu::startPanelRect>();
    table.Field<&MainMenu::twoPlayersPopup>();
    table.Field<&MainMenu::animator>();
    table.Operation("OnClickPlay", &MainMenu::OnClickPlay);
    table.Operation("OnClickMultiplayer", &MainMenu::OnClickMultiplayer);
    table.Operation("OnClickOpenProfile", &MainMenu::OnClickOpenProfile);
    table.Operation("OnClickNewProfile", &MainMenu::OnClickNewProfile);
    table.Operation("OnClickOpenSettings", &MainMenu::OnClickOpenSettings);
    table.Operation("HideControls", &MainMenu::HideControls);
}

void MainMenu::OnFirstFrame() {
    changeProfileButton->onClick.Subscribe(this, &MainMenu::OnClickOpenProfile);
    settingsButton->onClick.Subscribe(this, &MainMenu::OnClickOpenSettings);
    languageButton->onClick.Subscribe(this, &MainMenu::OpenLanguagePopup);
    publisherServicesButton->onClick.Subscribe(this, [] { Publishing().HandleServicesButtonClick(); });
    M::EM()->LanguageChanged.Subscribe(this, &MainMenu::UpdateProfile);
    // The card is optional and its subscriptions come last, since this return would skip whatever
    // followed.
    if (!twoPlayersPopup) return;
    for (const Ref<Button>& ready : twoPlayersPopup->closeButton)
        if (ready) ready->onClick.Subscribe(this, &MainMenu::LeaveTogether);
}

void MainMenu::Init() {
    Menu::Init();
    if (twoPlayersPopup) twoPlayersPopup->Init();
    UpdateProfile();
    ShowControls();
}

// What it asks comes last, or the menu would take the players' input back.
void MainMenu::Enable() {
    Menu::Enable();
    // One call opens at most one of the two. The policy goes first, and a name is asked for only
    // outside free-to-play, from a profile that has none.
    if (!C::PRIVACY_POLICY_ACCEPTED()) {
        M::UI()->privacyPolicyPopup->Open(Publishing().GetPrivacyPolicyPopupParams());
    } else if (!C::IF_ENABLE_FREE_TO_PLAY && M::PP()->IsNameless()) {
        M::UI()->newProfilePopup->Open(true);
    }
}

void MainMenu::UpdateProfile() {
    const LangManager& lang = *M::LANG();
    const std::string name = M::PP()->IsNameless() ? lang.Item("default_player_name") : M::PP()->GetCurrentName();
    playerName->SetText(lang.ReplaceInTranslation("ui_name", LangManager::MARKER_PROFILE, name));
}

void MainMenu::ShowControls() {
    // Most widgets hang on the accepted policy. The settings button is switched neither here nor
    // in HideControls, and the logo shows in any case.
    const bool accepted = C::PRIVACY_POLICY_ACCEPTED();
    SetShown({playButton, changeProfileButton, welcomeText, playerName, otherGamesButton}, accepted);
    // The publisher is asked about its two buttons only after acceptance.
    SetShown({languageButton}, accepted && Publishing().AllowLanguageButton());
    SetShown({publisherServicesButton}, accepted && Publishing().ShowServicesButton());
    SetShown({multiplayerButton}, accepted && !plusMinusSwitchIcon);
    SetShown({cloudSaveButton}, false);
    if (plusMinusSwitchIcon) plusMinusSwitchIcon->SetActive(false);
    profileRect->SetActive(!C::IF_ENABLE_FREE_TO_PLAY);
    logo->SetActive(true);
}

void MainMenu::HideControls() {
    SetShown({playButton, multiplayerButton, changeProfileButton, welcomeText, playerName, languageButton,
              publisherServicesButton, otherGamesButton},
             false);
    logo->SetActive(false);
}

void MainMenu::OnClickOpenProfile() { OpenHere(*M::UI()->changeProfilePopup); }
void MainMenu::OnClickNewProfile() { OpenHere(*M::UI()->newProfilePopup); }
void MainMenu::OnClickOpenSettings() { OpenHere(*M::UI()->settingsPopup); }
void MainMenu::OpenLanguagePopup() { OpenHere(*M::UI()->languagePopup); }

void MainMenu::OnClickPlay() {
    if (M::MM()->IsBetweenContents()) return;
    PlayAlone();
    Leave();
}

void MainMenu::OnClickMultiplayer() {
    if (M::MM()->IsBetweenContents()) return;
    // Tested before the mode changes, so players with touch alone learn what they need and keep
    // the mode they had.
    if (HasOnlyFingers())
        return M::UI()->confirmationPopup->Open(nullptr, "ui_two_players", "ui_two_players_need", "ui_ok");
    PlayTogether();
    const std::vector<std::string> days = Route::Levels();  // none when their worksheet cannot be read
    // The first level stands for the rest: once it is completed, or when the list is empty, the
    // card is left out and the players set off at once.
    const bool areNew = !days.empty() && !M::PP()->IsLevelCompleted(days.front());
    // Set before the card opens, so that OnViewReturn can tell coming back from it from coming
    // back from another popup.
    _showsKeys = areNew && twoPlayersPopup;
    if (_showsKeys) {
        twoPlayersPopup->Open();
    } else {
        Leave();
    }
}

void MainMenu::PlayAlone() {
    // The applet is called only when the mode really changes; a player who was already alone is
    // not bothered with it.
    if (std::exchange(M::MM()->gameplayType, GameplayType::Singleplayer) != GameplayType::Singleplayer)
        PlayerControllerApplet::CallApplet();
}

void MainMenu::PlayTogether() {
    M::MM()->gameplayType = GameplayType::Multiplayer;
    PlayerControllerApplet::CallApplet();
}

// Whoever steps back from the card of the keys has thought better of it.
void MainMenu::OnViewReturn() {
    // The flag is cleared first, so later returns from other popups leave the mode alone. Closing
    // the card can lead both here and to LeaveTogether: if that one came first, its running
    // transition keeps the two-player mode.
    if (std::exchange(_showsKeys, false) && !IsInTransition()) PlayAlone();
}

void MainMenu::LeaveTogether() {
    // Sets the mode again, because OnViewReturn may already have put it back to single play.
    PlayTogether();
    Leave();
}

// IsInTransition reads this handle, so it must be kept for as long as the routine runs.
void MainMenu::Leave() { _transition = StartRoutine(PlayTransition()); }

// The map lies in the same scene, so the loader has no part in this.
Routine MainMenu::PlayTransition() {
    // With no guide in the scene the whole send-off is skipped, the menu's own exit included, and
    // the map follows without a wait.
    if (const Object* const guide = Scenes::FindObject(GUIDE_NAME)) {
        const float seconds = SendOff(*guide);
        animator->SetTrigger("leave");
        const MenuBackground* const background = Scenes::Find<MenuBackground>();
        if (background && background->transitionAnimator)
            background->transitionAnimator->SetTrigger("transition_trigger");
        // Only the guide's animation sets the length of the wait; the menu and the background move
        // alongside and are not waited for. A guide that cannot play gives 0 seconds, yet the
        // other two are still triggered.
        co_await Seconds(seconds);
    }
    // Has to be tested after the wait, as a load may have begun during it; going on would put the
    // map's menu in place of what was asked for.
    if (M::MM()->IsLoadingScene()) co_return;  // another content was asked for meanwhile

    M::MM()->SetContentType(ContentType::MapMenu);
    M::UI()->ShowMenu(ContentType::MapMenu, ContentType::MainMenu);
    M::UI()->ShowBackground(ContentType::MapMenu, ContentType::MainMenu);
}
