#pragma once

#include "engine/scene/Component.h"

// Walks the paths of a place.
class PathWalker : public Component {};
