#pragma once

#include "engine/scene/Component.h"

// Something that is made, carried and served.
class Item : public Component {};
