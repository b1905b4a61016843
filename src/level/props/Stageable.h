#pragma once

#include "engine/scene/Component.h"

// A prop that goes through stages.
class Stageable : public Component {};
