#pragma once

#include "engine/scene/Object.h"

// Owns the map: its location markers and environments.
class MapManager : public Component {};
