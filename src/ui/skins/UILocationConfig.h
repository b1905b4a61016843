#pragma once

#include "ui/UIConfig.h"

// The skin of one location, whose records go before the game's.
class UILocationConfig : public UIConfig {};
