#pragma once

#include "engine/scene/Component.h"

// Knows the minigames of the loaded scenes.
class MinigameManager : public Component {};
