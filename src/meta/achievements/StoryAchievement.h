#pragma once

#include "meta/achievements/Achievement.h"

// An achievement that level scripts score.
class StoryAchievement : public Achievement {};
