#pragma once

#include "engine/scene/Component.h"

// An actor whom the player can tap.
class ClickableActor : public Component {};
