#pragma once

#include "ui/Popup.h"

// Hands over a reward that a level script gives.
class TimelineRewardPopup : public Popup {};
