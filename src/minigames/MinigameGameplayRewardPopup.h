#pragma once

#include "ui/Popup.h"

// Shows what a minigame has earned.
class MinigameGameplayRewardPopup : public Popup {};
