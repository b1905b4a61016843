#pragma once

#include "ui/Popup.h"

// Tells that an achievement was earned.
class AchievementsMessagePopup : public Popup {};
