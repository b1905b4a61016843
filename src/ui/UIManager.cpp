/*
 * Runs the hub's life cycle and decides which menu and background are on show. OnCreated finds the
 * helpers and hides everything, Init then starts the cameras, popups and button blocker, and Clear
 * drops what belonged to the old content. ShowMenu and ShowBackground each map a content type to
 * one object, switch the others off and announce the result through the event manager. Losing the
 * focus or being paused by the platform leads to PauseGame, while score and clock calls go on to
 * the gameplay menu's HUD.
 */
#include "ui/UIManager.h"

#include "core/C.Constants.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/TextureImage.h"
#include "input/ButtonBlocker.h"
#include "map/overview/MapMenu.h"
#include "meta/achievements/StoryAchievementsMenu.h"
#include "meta/collectibles/CollectiblesMenu.h"
#include "meta/economy/CurrencyCanvas.h"
#include "minigames/MinigamePopup.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/camera/CameraManager.h"
#include "presentation/feedback/FlyingCanvas.h"
#include "presentation/feedback/ScoreLabelCanvas.h"
#include "presentation/hud/Clock.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/IngameMenu.h"
#include "ui/MenuBackground.h"
#include "ui/components/LoadingDim.h"
#include "ui/menus/LoadingMenu.h"
#include "ui/menus/MainMenu.h"
#include "ui/popups/SettingsPopup.h"
#include "ui/skins/SkinableManager.h"

template class Registered<UIManager>;

void UIManager::ControllerHintSet::Describe(Class<ControllerHintSet>& table) {
    // The names in data are shorter than the members, so they are given outright; renaming a
    // member leaves the data valid.
    table.Field("up", &ControllerHintSet::controllerHintUp);
    table.Field("down", &ControllerHintSet::controllerHintDown);
    table.Field("right", &ControllerHintSet::controllerHintRight);
    table.Field("left", &ControllerHintSet::controllerHintLeft);
    table.Field("any", &ControllerHintSet::controllerHintAny);
}

void UIManager::Describe(Class<UIManager>& table) {
    table.Field<&UIManager::mainMenu>();
    table.Field<&UIManager::mapMenu>();
    table.Field<&UIManager::gamePlayMenu>();
    table.Field<&UIManager::loadingMenu>();
    table.Field<&UIManager::collectiblesMenu>();
    table.Field<&UIManager::storyAchievementsMenu>();
    // The popup fields come from the table in UIManager.Popups.cpp and need no lines here.
    DescribePopups(table);
    table.Field<&UIManager::cameraManager>();
    table.Field<&UIManager::rootCanvas>();
    table.Field<&UIManager::curtain>();
    table.Field<&UIManager::popupDim>();
    table.Field<&UIManager::storyPopupDim>();
    table.Field<&UIManager::loadingDim>();
    table.Field<&UIManager::buttonBlocker>();
    table.Field<&UIManager::buttonsAboveButtonBlockerParent>();
    table.Field<&UIManager::currencyCanvas>();
    table.Field<&UIManager::bubbleCanvas>();
    table.Field<&UIManager::UITutorialBubbleCanvas>();
    table.Field<&UIManager::flyingCanvas>();
    table.Field<&UIManager::flyingCanvasOnTop>();
    table.Field<&UIManager::scoreLabelCanvas>();
    table.Field<&UIManager::cursorCanvas>();
    table.Field<&UIManager::controllerHintCanvas>();
    table.Field<&UIManager::controllerHintSets>();
    table.Field<&UIManager::newItemPopupPrefab>();
    table.Field<&UIManager::creditsLinePrefab>();
}

void UIManager::OnCreated() {
    ReportMissingPopups();
    skinableManager = object->Get<SkinableManager>();
    // A camera manager set in the scene wins; the search is only for a hub without one.
    if (!cameraManager) cameraManager = object->FindBelow<CameraManager>();
    // The curtain is hidden but left opaque. Since a timed fade starts from the present alpha, the
    // first fade-in starts from black.
    ChangeCurtainAlpha(1);
    DeactivateCurtain();
    HideMenus();
    cursorCanvas->SetEnabled(false);
    controllerHintCanvas->SetEnabled(false);
}

void UIManager::Init() {
    cameraManager->Init();
    M::MM()->LoadAnimatorSkinsContentPackage();
    InitPopups();
    buttonBlocker->Init();
    // Set before the event, so that a listener that asks Initialized() is told true.
    _initialized = true;
    M::EM()->OnUIInitialized();
}

void UIManager::Clear() {
    // GetBackground gives null from here on, until the new content has added its own backgrounds.
    _backgrounds.clear();
    minigamePopup1024x768->Close(true);
    bubbleCanvas->DestroyAllBubbles();
    flyingCanvas->object->DestroyChildren();
    scoreLabelCanvas->Clear();
}

void UIManager::OnLoadGameContent() {
    clickToContinuePopup->Close(true);
    clickToContinueTutorialPopup->Close(true);
}

// The source content is accepted but has no effect on which menu is shown.
void UIManager::ShowMenu(ContentType content, ContentType) {
    HideMenus();
    // Must follow HideMenus, which resets currentMenu.
    currentMenu = MenuOf(content);
    // With no menu for the content, the old ones are already hidden, currentMenu stays null and no
    // event goes out.
    if (!currentMenu) return DebugManager::Log("content type to load not set or menu not found");
    currentMenu->Guard([this] { currentMenu->Enable(); });
    // Sent after Enable, so listeners find the menu already switched on.
    M::EM()->OnMenuShown(currentMenu, content);
}

// One that lacks a part, as its file could not be read, must not stand in the way of the others.
void UIManager::HideMenus() {
    for (Menu* menu : Menus())
        if (menu) menu->Guard([&] { menu->Disable(); });
    currentMenu = nullptr;
}

std::vector<Menu*> UIManager::Menus() const {
    // The loading menu is in this list, so ShowMenu hides it as well. Entries may be null, one for
    // each field that is not set.
    return {mainMenu, mapMenu, gamePlayMenu, loadingMenu, collectiblesMenu, storyAchievementsMenu};
}

// The loading menu belongs to no content: the loader shows it.
Menu* UIManager::MenuOf(ContentType content) const {
    // The cutscenes share the menu of gameplay, so going from a level to its outro disables and
    // enables the same menu again.
    const std::pair<ContentType, Menu*> menus[] = {
        {ContentType::MainMenu, mainMenu},
        {ContentType::MapMenu, mapMenu},
        {ContentType::GamePlay, gamePlayMenu},
        {ContentType::CutsceneIntro, gamePlayMenu},
        {ContentType::CutsceneOutro, gamePlayMenu},
        {ContentType::CutsceneCredits, gamePlayMenu},
        {ContentType::Collectibles, collectiblesMenu},
        {ContentType::StoryAchievements, storyAchievementsMenu},
    };
    for (const auto& [shownFor, menu] : menus)
        if (shownFor == content) return menu;
    return nullptr;
}

// There is one background per content type; adding another for the same type replaces the entry.
void UIManager::AddBackground(ContentType content, MenuBackground* background) { _backgrounds[content] = background; }

MenuBackground* UIManager::GetBackground(ContentType content) const {
    const auto found = _backgrounds.find(content);
    return found != _backgrounds.end() ? found->second.Get() : nullptr;
}

void UIManager::ShowBackground(ContentType content, ContentType sourceContent) {
    // The others go first, so two backgrounds are not active together. Entries whose object is
    // gone are skipped, as the map holds Refs.
    for (const auto& [shownFor, background] : _backgrounds)
        if (background && shownFor != content) background->object->SetActive(false);
    if (MenuBackground* background = GetBackground(content)) {
        // Activated before Init, so Init works on an active object; listeners hear of it after
        // both.
        background->object->SetActive(true);
        background->Guard([&] { background->Init(sourceContent); });
        M::EM()->OnMenuBackgroundShown(background, content, sourceContent);
    }
    // Runs even when the content has no background, so a preserved popup comes back all the same.
    OpenPreservedPopup(content);
}

void UIManager::OnFocusChanged(bool focused) {
    if (focused) return;
    DebugManager::Log("OnFocusChanged false");
    PauseGame();
}

void UIManager::OnPauseChanged(bool paused) {
    // Only the start of a pause matters: nothing here closes the settings popup when the game
    // resumes.
    if (!paused) return;
    DebugManager::Log("OnPauseChanged true");
    PauseGame();
}

void UIManager::PauseGame() {
    // Outside a level, or while a scene is still loading, an interruption opens nothing.
    if (M::MM()->GetContentType() != ContentType::GamePlay || M::MM()->IsLoadingScene()) return;
    // Focus loss and pause both lead here, perhaps for the same interruption, so the state of the
    // popups is checked before opening one.
    if (settingsPopup->IsHalfOpen() || IsAnyPausingPopupOpen()) return;
    DebugManager::Log("PauseGame");
    settingsPopup->Open();
}

void UIManager::AddScore(int score) {
    // Only the first HUD that is active takes the score, the horizontal one being asked first. If
    // neither is active, the call does nothing.
    for (HUD* hud : {gamePlayMenu->hudHorizontal, gamePlayMenu->hudVertical})
        if (hud && hud->object->IsActiveSelf()) return hud->UpdateScoreLabel(score);
}

void UIManager::StopClock() {
    if (Clock* clock = CurrentClock()) clock->StopClock();
}

void UIManager::StartClock() {
    if (Clock* clock = CurrentClock()) clock->StartClock();
}

Clock* UIManager::CurrentClock() const {
    // Null without a current HUD or when that HUD has no clock; StopClock and StartClock then do
    // nothing.
    return gamePlayMenu->currentHUD ? gamePlayMenu->currentHUD->clock.Get() : nullptr;
}

void UIManager::HideAllHintsForPlayer(int playerId) {
    // A player without a hint set makes at() throw std::out_of_range; HideAllHints stays within
    // the list. The names bind by position, in the order the struct declares its fields.
    const auto& [up, down, right, left, any] = controllerHintSets.at(playerId);
    for (Object* hint : {up, down, right, left, any})
        if (hint) hint->SetActive(false);
}

void UIManager::HideAllHints() {
    for (int player = 0; player < std::ssize(controllerHintSets); ++player) HideAllHintsForPlayer(player);
}

// Both sizes are the root canvas's reference size, not that of the window.
float UIManager::ReferenceWidth() const { return rootCanvas->referenceSize.x; }
float UIManager::ReferenceHeight() const { return rootCanvas->referenceSize.y; }
