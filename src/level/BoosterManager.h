#pragma once

#include "engine/scene/Component.h"

// The booster that the player has taken into the level.
class BoosterManager : public Component {};
