#pragma once

#include "engine/scene/Component.h"

// A thing that the player has to find and tap.
class HiddenObject : public Component {};
