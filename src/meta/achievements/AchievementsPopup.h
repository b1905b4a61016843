#pragma once

#include "ui/Popup.h"

// The list of achievements.
class AchievementsPopup : public Popup {};
