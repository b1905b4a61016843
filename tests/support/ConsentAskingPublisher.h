#pragma once

#include "core/config/DefaultPublishingManager.h"

// A publisher whose privacy policy has to be accepted.
class ConsentAskingPublisher : public DefaultPublishingManager {
    bool IfRequirePrivacyPolicy() const override { return true; }
    int GetPrivacyPolicyContent() const override { return 0; }
};
