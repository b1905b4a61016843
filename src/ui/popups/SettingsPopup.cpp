/*
 * Runs a popup of two layers from two flags: closed is neither, the pause layer is `_isHalfOpen`
 * alone, and a page is `_isHalfOpen` with `isOpen`. Each `Open` from a lower layer goes one step
 * up through `AdvanceLayer`, while `Close` clears both flags at once. The page functions choose
 * the visible content first and then call `Open`, because the title and the first selected control
 * are read from that content. Closing ends in two steps: `Close` starts the animation, and
 * `OnClose` hides the popup unless it was opened again meanwhile.
 */
#include "ui/popups/SettingsPopup.h"

#include "core/BuildInfo.h"
#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/animators/Animator.h"
#include "engine/app/App.h"
#include "engine/data/Class.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollBar.h"
#include "engine/widgets/controls/Slider.h"
#include "engine/widgets/controls/Toggle.h"
#include "input/ButtonBlocker.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "input/cursor/ControllerCursor.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/objectives/SideObjective.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/shop/ShopPopup.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "ui/UIManager.h"
#include "ui/popups/HowToPlayPanel.h"
#include "ui/widgets/Text.h"

template class Registered<SettingsPopup>;

namespace {

bool IsCutscene(ContentType content) {
    using enum ContentType;
    return content == CutsceneIntro || content == CutsceneOutro || content == CutsceneCredits;
}

// Takes null for a panel that does not exist. A panel under an inactive parent counts as not
// shown, even if its own flag is on.
bool IsShown(const ObjectivesUI* panel) { return panel && panel->object->IsActiveInHierarchy(); }

bool HasObjectiveToDo() {
    // Any link may be missing: with no main gameplay or no side objective there is nothing to do,
    // and the answer is false.
    const MinigameTimeManagement* const gameplay = M::LM()->MainGameplay();
    return gameplay && gameplay->currentSideObjective && !gameplay->currentSideObjective->IsComplete();
}

// A pause is the time to read what the level asks for.
void OpenObjectivePanels() {
    const IngameMenu& menu = *M::UI()->gamePlayMenu;
    // Only this panel depends on an unfinished side objective; the briefing opens whenever it is
    // shown.
    if (IsShown(menu.objectives) && HasObjectiveToDo()) menu.objectives->Open();
    if (IsShown(menu.ingameBriefing)) menu.ingameBriefing->Open();
}

void CloseObjectivePanels() {
    const IngameMenu& menu = *M::UI()->gamePlayMenu;
    // Does not ask `HasObjectiveToDo` again, so an objective completed since the opening cannot
    // keep its panel from closing.
    for (ObjectivesUI* panel : {menu.objectives, menu.ingameBriefing})
        if (IsShown(panel)) panel->Close();
}

void ShowCurrenciesOnMap() {
    if (!C::IF_ENABLE_FREE_TO_PLAY || M::MM()->GetContentType() != ContentType::MapMenu) return;
    // An open shop keeps its own hold on the screen, so the currencies are left as they are.
    if (!M::UI()->shopPopup->isOpen) M::UI()->currencyCanvas->Show(true, false);
}

}  // namespace

void SettingsPopup::Describe(Class<SettingsPopup>& table) {
    table.Base<Popup>();
    table.Field<&SettingsPopup::continueButton>();
    table.Field<&SettingsPopup::mapButton>();
    table.Field<&SettingsPopup::mainMenuButton>();
    table.Field<&SettingsPopup::restartButton>();
    table.Field<&SettingsPopup::quitButton>();
    table.Field<&SettingsPopup::howToPlayButton>();
    table.Field<&SettingsPopup::settingsButton>();
    table.Field<&SettingsPopup::creditsButton>();
    table.Field<&SettingsPopup::supportButton>();
    table.Field<&SettingsPopup::restoreButton>();
    table.Field<&SettingsPopup::facebookPageButton>();
    table.Field<&SettingsPopup::versionLabel>();
    table.Field<&SettingsPopup::howToPlayPanel>();
    table.Field<&SettingsPopup::howToPlaySlider>();
    table.Field<&SettingsPopup::settingsContent>();
    table.Field<&SettingsPopup::PremiumSettingsObject>();
    table.Field<&SettingsPopup::F2PSettingsObject>();
    table.Field<&SettingsPopup::musicSlider>();
    table.Field<&SettingsPopup::soundSlider>();
    table.Field<&SettingsPopup::showHintToggle>();
    table.Field<&SettingsPopup::hintToggleF2P>();
    table.Field<&SettingsPopup::notificationsToggle>();
    table.Field<&SettingsPopup::musicToggle>();
    table.Field<&SettingsPopup::soundToggle>();
    table.Field<&SettingsPopup::difficultyContent>();
    table.Field<&SettingsPopup::difficultyToggles>();
    table.Field<&SettingsPopup::versionLabelOnPopup>();
    table.Field<&SettingsPopup::fullscreenToggle>();
    table.Field<&SettingsPopup::languageButton>();
    table.Field<&SettingsPopup::moreStoriesButton>();
    table.Field<&SettingsPopup::saveButton>();
    table.Field<&SettingsPopup::cloudButton>();
    table.Field<&SettingsPopup::copyUserIdButton>();
    table.Field<&SettingsPopup::userIdText>();
    table.Field<&SettingsPopup::cloudInfoText>();
    // Operations are found by these strings, which do not follow a renamed method.
    table.Operation("OnFullScreenChanged", &SettingsPopup::OnFullScreenChanged);
    table.Operation("OnQuitTouchEnd", &SettingsPopup::OnQuitTouchEnd);
    table.Operation("SaveGame", &SettingsPopup::SaveGame);
}

void SettingsPopup::Init() {
    InitCloseButtons();
    _isHalfOpen = false;
    howToPlayPanel->Init();
    const Asset<BuildInfo> build = BuildInfo::Load();
    // Stays empty if no build info loads or if its version equals the application's, which the
    // other label shows anyway.
    versionLabel->SetText(build && build->buildVersion != App::Version() ? build->buildVersion : "");
    versionLabelOnPopup->SetText(std::string(App::Version()));
    InitOptions();
    Popup::Init();
    InitButtons();
}

void SettingsPopup::Open() {
    // Returns before any flag changes, so a refused call leaves the layer as it was.
    if (M::MM()->IsLoadingScene() || IsCutscene(M::MM()->GetContentType())) return;
    if (!C::IF_ENABLE_FREE_TO_PLAY) ShowDifficulty();
    // Must come before `AdvanceLayer`: `FirstControl` reads `_isHalfOpen` as the layer being left,
    // and after the step it would take the pause layer for a page.
    OverrideStartSlot(FirstControl().object->Get<SelectableObject>());
    // With a page already open there is no further layer, but the rest still runs and brings
    // title, buttons and blocker up to date.
    if (!isOpen) {
        ShowSwitches();
        OpenObjectivePanels();
        AdvanceLayer();
    }
    ShowCurrenciesOnMap();
    if (ControllerCursor* cursor = M::IN()->controllerCursor) cursor->SetActive(false);

    UIManager& ui = *M::UI();
    RaiseBeside(*ui.buttonsAboveButtonBlockerParent);
    ui.buttonBlocker->Show();
    ui.RegisterOpenPopup(this);
    if (showPopupDim) ShowPopupDim();
    PauseLevel();

    // `TitleKey` reads `isOpen`, so this has to follow `AdvanceLayer`.
    header->SetKey(TitleKey());
    versionLabel->object->SetActive(true);
    ShowButtonsOfContent();
}

void SettingsPopup::Close() {
    // A popup that is already closed neither saves nor plays the closing again; the steps after
    // this block run in either case.
    if (isOpen || _isHalfOpen) {
        M::PP()->Save();
        isOpen = _isHalfOpen = false;
        CloseObjectivePanels();
        animator->SetTrigger("OutState");
    }
    versionLabel->object->SetActive(false);
    Lower();
    M::UI()->buttonBlocker->Hide();
    GiveWay();
}

// The animator calls it at the end of the closing.
void SettingsPopup::OnClose() {
    // If `Open` came while the closing was still playing, a flag is set again and the popup must
    // stay visible.
    if (!isOpen && !_isHalfOpen) Hide();
}

void SettingsPopup::ShowSettings() { settingsContent->SetActive(true); }
void SettingsPopup::HideSettings() { settingsContent->SetActive(false); }
void SettingsPopup::ShowHowToPlay() { howToPlayPanel->object->SetActive(true); }
void SettingsPopup::HideHowToPlay() { howToPlayPanel->object->SetActive(false); }

void SettingsPopup::OpenHowToPlayPage() {
    // The panel's flag is set before `Open`, which uses it to pick the first control and the
    // title.
    ShowHowToPlay();
    HideSettings();
    Open();
    M::EM()->OnHowToPlayClicked();
}

void SettingsPopup::OpenSettingsPage() {
    HideHowToPlay();
    ShowSettings();
    Open();
}

// In the layer that is about to be shown.
const Component& SettingsPopup::FirstControl() const {
    // `_isHalfOpen` here means that a page comes next. The panel's own flag tells which one,
    // whatever the state of its parents.
    if (_isHalfOpen && howToPlayPanel->object->IsActiveSelf()) return *howToPlaySlider;
    // A toggle and a slider are different types, so one branch is cast to the base that both
    // share.
    if (_isHalfOpen) return C::IF_ENABLE_FREE_TO_PLAY ? *musicToggle : static_cast<const Component&>(*musicSlider);
    const ContentType content = M::MM()->GetContentType();
    return content == ContentType::MapMenu    ? *mainMenuButton
           : content == ContentType::GamePlay ? *continueButton
                                              : *howToPlayButton;
}

// Triggers keep no order, so a closing that is under way or only asked for is forgotten first.
void SettingsPopup::AdvanceLayer() {
    // `isOpen` takes the old value of `_isHalfOpen`. From closed (false, false) the result is
    // `isOpen` false and `_isHalfOpen` true; the next call makes both true.
    isOpen = std::exchange(_isHalfOpen, true);
    Show();
    animator->SetEnabled(true);
    // Only on entering the pause layer. On the way to a page the animator has to go on from the
    // state that it is in.
    if (!isOpen) animator->Rebind();
    animator->SetTrigger("InState");
}

const char* SettingsPopup::TitleKey() const {
    if (isOpen) return howToPlayPanel->object->IsActiveSelf() ? "ui_how_to_play" : "ui_settings";
    return M::MM()->GetContentType() == ContentType::GamePlay ? "ui_paused" : "ui_menu";
}
