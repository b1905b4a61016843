#pragma once

#include "engine/scene/Component.h"

// A hiding place from which the critter peeks out.
class Critter : public Component {};
