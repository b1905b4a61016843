#pragma once

#include "engine/scene/Component.h"

// Puts the kind of place there that a group of guests needs.
class OrderTargetVariantSwitch : public Component {};
