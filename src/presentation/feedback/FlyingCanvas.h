#pragma once

#include "engine/scene/Object.h"

// Its children are the pictures that fly across the screen.
class FlyingCanvas : public Component {};
