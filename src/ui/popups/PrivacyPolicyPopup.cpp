#include "ui/popups/PrivacyPolicyPopup.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "engine/base/Log.h"
#include "engine/data/Class.h"
#include "engine/device/Device.h"
#include "engine/widgets/controls/Button.h"
#include "ui/widgets/Text.h"

template class Registered<PrivacyPolicyPopup>;

void PrivacyPolicyPopup::Describe(Class<PrivacyPolicyPopup>& table) {
    table.Base<Popup>();
    table.Field<&PrivacyPolicyPopup::message>();
    table.Field<&PrivacyPolicyPopup::disclaimer>();
    table.Field<&PrivacyPolicyPopup::linkButtonPrefab>();
    table.Field<&PrivacyPolicyPopup::linkButtonsParent>();
    table.Field<&PrivacyPolicyPopup::acceptButton>();
}

void PrivacyPolicyPopup::Open(const std::vector<LinkButtonParams>& buttonParams) {
    for (Object* button : std::exchange(_spawnedLinkButtons, {}))
        if (button) button->Destroy();
    for (const LinkButtonParams& link : buttonParams) SpawnLinkButton(link);
    Open();
}

void PrivacyPolicyPopup::OnAcceptButtonClicked() {
    if (!IsListed()) return;
    C::SetPrivacyPolicyAccepted(true);
    M::CFG()->publishingManager->Init();
    Close();
}

// `Open` comes through here too.
void PrivacyPolicyPopup::OnAnimationFinish() {
    const bool wasClosing = isOpen && !IsListed();
    Popup::OnAnimationFinish();
    if (wasClosing && C::PRIVACY_POLICY_ACCEPTED()) StartRoutine(PlayNextContent());
}

void PrivacyPolicyPopup::OnFirstFrame() {
    Popup::OnFirstFrame();
    if (!acceptButton) return Log::Error("Accept button for Privacy Policy Popup is not set");
    acceptButton->onClick.Subscribe(this, &PrivacyPolicyPopup::OnAcceptButtonClicked);
}

void PrivacyPolicyPopup::SpawnLinkButton(const LinkButtonParams& buttonParams) {
    Object& spawned = *linkButtonPrefab->Copy(linkButtonsParent);
    _spawnedLinkButtons.push_back(&spawned);
    if (auto* text = spawned.FindBelow<Root::Text>(Reach::Everything)) text->SetKey(buttonParams.text);
    if (auto* button = spawned.FindBelow<Button>(Reach::Everything))
        button->onClick.Subscribe(this, [link = buttonParams.link] { Device::OpenAddress(link); });
}

// During a load the change would be refused, and leave the main menu without its buttons.
Routine PrivacyPolicyPopup::PlayNextContent() {
    co_await Until([] { return !M::MM()->IsLoadingScene(); });
    M::MM()->PlayNextContent();
}
