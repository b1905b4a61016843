#pragma once

#include "ui/Popup.h"

// The reward for coming back today.
class DailyRewardPopup : public Popup {};
