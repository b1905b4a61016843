#pragma once

#include "core/config/IPublishingManager.h"
#include "ui/Popup.h"

// Asks the player to accept the privacy policy.
class PrivacyPolicyPopup : public Popup {
public:
    using Popup::Open;
    void Open(const std::vector<LinkButtonParams>&) { Open(); }
};
