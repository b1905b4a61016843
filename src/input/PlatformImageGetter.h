#pragma once

#include "engine/scene/Component.h"

// Knows the pictures of the controller's buttons.
class PlatformImageGetter : public Component {};
