#pragma once

#include "core/config/IPublishingManager.h"
#include "ui/Popup.h"

// Asks the player to accept the privacy policy, where a publisher requires that. Nothing else closes it, and the game
// goes on at the end of its closing animation.
class PrivacyPolicyPopup : public Popup {
public:
    using LinkButtonParams = ::LinkButtonParams;

    using Popup::Open;
    void Open(const std::vector<LinkButtonParams>& buttonParams);
    void OnAcceptButtonClicked();

    bool Escape() override { return false; }
    void OnAnimationFinish() override;

    Ref<Root::Text> message, disclaimer;
    Ref<Object> linkButtonPrefab;  // a button with a text
    Ref<Object> linkButtonsParent;
    Ref<Button> acceptButton;

    static void Describe(Class<PrivacyPolicyPopup>& table);

protected:
    void OnFirstFrame() override;

private:
    void SpawnLinkButton(const LinkButtonParams& buttonParams);
    Routine PlayNextContent();

    std::vector<Ref<Object>> _spawnedLinkButtons;
};
