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

bool IsShown(const ObjectivesUI* panel) { return panel && panel->object->IsActiveInHierarchy(); }

bool HasObjectiveToDo() {
    const MinigameTimeManagement* const gameplay = M::LM()->MainGameplay();
    return gameplay && gameplay->currentSideObjective && !gameplay->currentSideObjective->IsComplete();
}

// A pause is the time to read what the level asks for.
void OpenObjectivePanels() {
    const IngameMenu& menu = *M::UI()->gamePlayMenu;
    if (IsShown(menu.objectives) && HasObjectiveToDo()) menu.objectives->Open();
    if (IsShown(menu.ingameBriefing)) menu.ingameBriefing->Open();
}

void CloseObjectivePanels() {
    const IngameMenu& menu = *M::UI()->gamePlayMenu;
    for (ObjectivesUI* panel : {menu.objectives, menu.ingameBriefing})
        if (IsShown(panel)) panel->Close();
}

void ShowCurrenciesOnMap() {
    if (!C::IF_ENABLE_FREE_TO_PLAY || M::MM()->GetContentType() != ContentType::MapMenu) return;
    if (!M::UI()->shopPopup->isOpen) M::UI()->currencyCanvas->Show(true, false);
}

}  // namespace

void SettingsPopup::Describe(Class<SettingsPopup>& table) {
    table.Base<Popup>();
    table.Field("continueButton", &SettingsPopup::continueButton);
    table.Field("mapButton", &SettingsPopup::mapButton);
    table.Field("mainMenuButton", &SettingsPopup::mainMenuButton);
    table.Field("restartButton", &SettingsPopup::restartButton);
    table.Field("quitButton", &SettingsPopup::quitButton);
    table.Field("howToPlayButton", &SettingsPopup::howToPlayButton);
    table.Field("settingsButton", &SettingsPopup::settingsButton);
    table.Field("creditsButton", &SettingsPopup::creditsButton);
    table.Field("supportButton", &SettingsPopup::supportButton);
    table.Field("restoreButton", &SettingsPopup::restoreButton);
    table.Field("facebookPageButton", &SettingsPopup::facebookPageButton);
    table.Field("versionLabel", &SettingsPopup::versionLabel);
    table.Field("howToPlayPanel", &SettingsPopup::howToPlayPanel);
    table.Field("howToPlaySlider", &SettingsPopup::howToPlaySlider);
    table.Field("settingsContent", &SettingsPopup::settingsContent);
    table.Field("PremiumSettingsObject", &SettingsPopup::PremiumSettingsObject);
    table.Field("F2PSettingsObject", &SettingsPopup::F2PSettingsObject);
    table.Field("musicSlider", &SettingsPopup::musicSlider);
    table.Field("soundSlider", &SettingsPopup::soundSlider);
    table.Field("showHintToggle", &SettingsPopup::showHintToggle);
    table.Field("hintToggleF2P", &SettingsPopup::hintToggleF2P);
    table.Field("notificationsToggle", &SettingsPopup::notificationsToggle);
    table.Field("musicToggle", &SettingsPopup::musicToggle);
    table.Field("soundToggle", &SettingsPopup::soundToggle);
    table.Field("difficultyContent", &SettingsPopup::difficultyContent);
    table.Field("difficultyToggles", &SettingsPopup::difficultyToggles);
    table.Field("versionLabelOnPopup", &SettingsPopup::versionLabelOnPopup);
    table.Field("fullscreenToggle", &SettingsPopup::fullscreenToggle);
    table.Field("languageButton", &SettingsPopup::languageButton);
    table.Field("moreStoriesButton", &SettingsPopup::moreStoriesButton);
    table.Field("saveButton", &SettingsPopup::saveButton);
    table.Field("cloudButton", &SettingsPopup::cloudButton);
    table.Field("copyUserIdButton", &SettingsPopup::copyUserIdButton);
    table.Field("userIdText", &SettingsPopup::userIdText);
    table.Field("cloudInfoText", &SettingsPopup::cloudInfoText);
    table.Operation("OnFullScreenChanged", &SettingsPopup::OnFullScreenChanged);
    table.Operation("OnQuitTouchEnd", &SettingsPopup::OnQuitTouchEnd);
    table.Operation("SaveGame", &SettingsPopup::SaveGame);
}

void SettingsPopup::Init() {
    InitCloseButtons();
    _isHalfOpen = false;
    howToPlayPanel->Init();
    const Asset<BuildInfo> build = BuildInfo::Load();
    versionLabel->SetText(build && build->buildVersion != App::Version() ? build->buildVersion : "");
    versionLabelOnPopup->SetText(std::string(App::Version()));
    InitOptions();
    Popup::Init();
    InitButtons();
}

void SettingsPopup::Open() {
    if (M::MM()->IsLoadingScene() || IsCutscene(M::MM()->GetContentType())) return;
    if (!C::IF_ENABLE_FREE_TO_PLAY) ShowDifficulty();
    OverrideStartSlot(FirstControl().object->Get<SelectableObject>());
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

    header->SetKey(TitleKey());
    versionLabel->object->SetActive(true);
    ShowButtonsOfContent();
}

void SettingsPopup::Close() {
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
    if (!isOpen && !_isHalfOpen) Hide();
}

void SettingsPopup::ShowSettings() { settingsContent->SetActive(true); }
void SettingsPopup::HideSettings() { settingsContent->SetActive(false); }
void SettingsPopup::ShowHowToPlay() { howToPlayPanel->object->SetActive(true); }
void SettingsPopup::HideHowToPlay() { howToPlayPanel->object->SetActive(false); }

void SettingsPopup::OpenHowToPlayPage() {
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
    if (_isHalfOpen && howToPlayPanel->object->IsActiveSelf()) return *howToPlaySlider;
    if (_isHalfOpen) return C::IF_ENABLE_FREE_TO_PLAY ? *musicToggle : static_cast<const Component&>(*musicSlider);
    const ContentType content = M::MM()->GetContentType();
    return content == ContentType::MapMenu    ? *mainMenuButton
           : content == ContentType::GamePlay ? *continueButton
                                              : *howToPlayButton;
}

// Triggers keep no order, so a closing that is under way or only asked for is forgotten first.
void SettingsPopup::AdvanceLayer() {
    isOpen = std::exchange(_isHalfOpen, true);
    Show();
    animator->SetEnabled(true);
    if (!isOpen) animator->Rebind();
    animator->SetTrigger("InState");
}

const char* SettingsPopup::TitleKey() const {
    if (isOpen) return howToPlayPanel->object->IsActiveSelf() ? "ui_how_to_play" : "ui_settings";
    return M::MM()->GetContentType() == ContentType::GamePlay ? "ui_paused" : "ui_menu";
}
