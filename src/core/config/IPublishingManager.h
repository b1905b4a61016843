#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

// A button of the privacy-policy popup.
struct LinkButtonParams {
    std::string text, link;

    static void Describe(Class<LinkButtonParams>& table);
};

// What a publisher adds to the game. The component that implements it lies on the object of `MainConfig`.
class IPublishingManager {
public:
    static constexpr int NO_PRIVACY_POLICY_CONTENT = -1;

    virtual ~IPublishingManager() = default;

    // Called once the player has consented, or at start-up when no consent is needed.
    virtual void Init() = 0;
    virtual void OnTrackerInitialized() = 0;

    virtual bool IfRequirePrivacyPolicy() const = 0;
    virtual int GetPrivacyPolicyContent() const = 0;
    virtual std::vector<LinkButtonParams> GetPrivacyPolicyPopupParams() const = 0;

    virtual bool AllowLanguageButton() const = 0;
    virtual bool ShowServicesButton() const = 0;
    virtual void HandleServicesButtonClick() = 0;
    virtual bool ShowRestoreButton() const = 0;
    virtual void RestorePurchases() = 0;
    virtual bool ShowSupportButton() const = 0;
    virtual void OpenSupport() = 0;
    virtual bool ShowFacebookButton() const = 0;
    virtual void OpenFacebook() = 0;

    virtual bool IsOpenedWebView() const = 0;
    virtual void CloseWebView() = 0;
};
