#pragma once

#include "engine/scene/Component.h"

// Someone or something that a bubble points at.
class BubbleSpeaker : public Component {};
