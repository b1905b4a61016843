#pragma once

#include "core/ContentType.h"
#include "core/config/IPublishingManager.h"

// The hooks of a game without a publisher: no services, consent only where the scene asks for it, and a count of the
// moments at which a rate-us prompt would be due.
class DefaultPublishingManager : public Component, public IPublishingManager {
public:
    static constexpr auto SAVED_RATE_US_COUNT = "RatePopupShownCount";

    struct RateUsLevel {
        std::string levelId;
        int requiredStars = 0;  // the star, 1 to 3, that must have been reached; 0: none

        static void Describe(Class<RateUsLevel>& table);
    };

    void Init() override;
    void OnTrackerInitialized() override {}

    bool IfRequirePrivacyPolicy() const override { return requirePrivacyPolicy; }
    int GetPrivacyPolicyContent() const override { return requirePrivacyPolicy ? 0 : NO_PRIVACY_POLICY_CONTENT; }
    std::vector<LinkButtonParams> GetPrivacyPolicyPopupParams() const override { return privacyPolicyParams; }

    bool AllowLanguageButton() const override { return showLanguageButton; }
    bool ShowServicesButton() const override { return false; }
    void HandleServicesButtonClick() override {}
    bool ShowRestoreButton() const override { return false; }
    void RestorePurchases() override {}
    bool ShowSupportButton() const override { return false; }
    void OpenSupport() override {}
    bool ShowFacebookButton() const override { return showFacebookButton; }
    void OpenFacebook() override;

    bool IsOpenedWebView() const override { return false; }
    void CloseWebView() override {}

    bool requirePrivacyPolicy = false;
    bool showLanguageButton = false;
    bool showFacebookButton = false;
    std::string socialPageAddress;
    std::vector<RateUsLevel> rateUsAfterLevels;
    std::vector<LinkButtonParams> privacyPolicyParams;

    static void Describe(Class<DefaultPublishingManager>& table);

private:
    void OnContentLoaded(ContentType type, ContentType sourceContentType, const std::string& levelID);
    bool ShouldShowRateUs(std::string_view levelID) const;
};

class DefaultMobilePublishingManager : public DefaultPublishingManager {};
