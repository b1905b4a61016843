#pragma once

#include "engine/scene/Component.h"

// One row of a script, while it is played.
class TimelineEvent : public Component {};
