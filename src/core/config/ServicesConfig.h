#pragma once

#include "engine/scene/Component.h"

// Marks the place of a publisher's services in the configuration scene.
class ServicesConfig : public Component {};
