#pragma once

#include "ui/Popup.h"

// Lets the player choose a booster for a level.
class BoostersPopup : public Popup {};
