#pragma once

#include "engine/scene/Component.h"

// Content that the platform delivers on demand.
class ODR : public Component {};
