#include "ui/popups/SettingsPopup.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "core/config/IPublishingManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/widgets/controls/Button.h"
#include "level/LevelManager.h"
#include "meta/economy/PurchaseManager.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/widgets/Text.h"

namespace {

IPublishingManager& Publisher() { return *M::CFG()->publishingManager; }

void Play(ContentType content) { M::MM()->PlayContent(content, M::MM()->GetContentType()); }

bool CostsLife() {
    return C::IF_ENABLE_FREE_TO_PLAY && !M::LM()->CanBeLeftForNothing() && !M::PP()->HasInfiniteLifes();
}

// A "yes" that costs a life shows its price.
void AskToGiveUp(const char* title, const char* message, ConfirmationPopup::Action giveUp) {
    const Asset<Sprite> price = CostsLife() ? M::PurchaseManager()->GetBrokenHeartSprite() : nullptr;
    M::UI()->confirmationPopup->Open(std::move(giveUp), nullptr, title, message, "ui_yes", "ui_no", nullptr, price);
}

}  // namespace

void SettingsPopup::OnMapButtonClick() {
    if (M::LM()->CanBeLeftForNothing()) {
        return M::UI()->confirmationPopup->Open([] { M::LM()->BackToMainMenu(); }, nullptr, "escape_gameplay_title",
                                                M::LM()->MessageOnLeavingForNothing(), "ui_yes", "ui_no");
    }
    const auto message = CostsLife() ? "escape_gameplay_message_f2p" : "escape_gameplay_message";
    AskToGiveUp("escape_gameplay_title", message, [] {
        M::LM()->BackToMainMenu();
        M::EM()->OnLevelFailed(M::LM()->levelId);
    });
}

void SettingsPopup::OnRestartButtonClick() {
    if (CostsLife() && M::PP()->GetLifes() <= 1)
        return M::UI()->confirmationPopup->Open("notEnoughLives_Header", "notEnoughLives_Message");
    AskToGiveUp("ui_restart", "ui_try_again", [] { M::LM()->Restart(!M::LM()->winIsSaved); });
}

void SettingsPopup::OnQuitTouchEnd() {
    M::PP()->Save();
    App::Quit();
}

void SettingsPopup::SaveGame() {
    M::UI()->confirmationPopup->Open(nullptr, "ui_save_successful", "ui_progress_saved", "ui_ok");
}

void SettingsPopup::ManageCloudInfo() {
    const bool inLevel = M::MM()->GetContentType() == ContentType::GamePlay;
    cloudInfoText->object->SetActive(inLevel);
    cloudInfoText->SetKey("ui_cloud_button_unavailable");
    cloudButton->interactable = !inLevel;
}

void SettingsPopup::InitButtons() {
    mapButton->onClick.Subscribe(this, &SettingsPopup::OnMapButtonClick);
    restartButton->onClick.Subscribe(this, &SettingsPopup::OnRestartButtonClick);
    howToPlayButton->onClick.Subscribe(this, &SettingsPopup::OpenHowToPlayPage);
    settingsButton->onClick.Subscribe(this, &SettingsPopup::OpenSettingsPage);
    quitButton->onClick.Subscribe(this, &SettingsPopup::AskToQuit);
    mainMenuButton->onClick.Subscribe(this, [] { Play(ContentType::MainMenu); });
    creditsButton->onClick.Subscribe(this, [] { Play(ContentType::CutsceneCredits); });
    supportButton->onClick.Subscribe(this, [] { Publisher().OpenSupport(); });
    restoreButton->onClick.Subscribe(this, [] { Publisher().RestorePurchases(); });
    facebookPageButton->onClick.Subscribe(this, [] { Publisher().OpenFacebook(); });
    copyUserIdButton->onClick.Subscribe(this, [this] { Device::SetClipboard(userIdText->GetText()); });

    facebookPageButton->object->SetActive(Publisher().ShowFacebookButton());
    for (const Ref<Button>& hidden : {languageButton, moreStoriesButton, saveButton, cloudButton})
        hidden->object->SetActive(false);
}

void SettingsPopup::ShowButtonsOfContent() {
    const ContentType content = M::MM()->GetContentType();
    const bool inLevel = content == ContentType::GamePlay;
    const std::pair<Button*, bool> shownWhen[] = {
        {continueButton, inLevel},
        {restartButton, inLevel},
        {mapButton, inLevel},
        {creditsButton, !inLevel},
        {supportButton, !inLevel && Publisher().ShowSupportButton()},
        {restoreButton, !inLevel && Publisher().ShowRestoreButton()},
        {mainMenuButton, content == ContentType::MapMenu},
        {quitButton, content == ContentType::MainMenu},
    };
    for (const auto& [button, shown] : shownWhen) button->object->SetActive(shown);
}

void SettingsPopup::AskToQuit() {
    Close();
    M::UI()->confirmationPopup->Open(App::Quit, nullptr, "escape_main_title", "escape_main_message", "ui_yes", "ui_no");
}
