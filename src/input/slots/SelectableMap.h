#pragma once

#include "engine/scene/Component.h"

// Says where the focus goes from each selectable object of a view.
class SelectableMap : public Component {};
