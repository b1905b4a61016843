#pragma once

#include "engine/scene/Component.h"

// Something that can be walked to.
class PathTarget : public Component {};
