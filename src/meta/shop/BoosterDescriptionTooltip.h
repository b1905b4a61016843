#pragma once

#include "ui/Popup.h"

// Tells what a booster does.
class BoosterDescriptionTooltip : public Popup {};
