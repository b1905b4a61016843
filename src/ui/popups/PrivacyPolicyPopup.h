#pragma once

#include "ui/Popup.h"

// Asks the player to accept the privacy policy.
class PrivacyPolicyPopup : public Popup {};
