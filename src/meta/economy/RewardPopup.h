#pragma once

#include "ui/Popup.h"

// Hands over a reward.
class RewardPopup : public Popup {};
