#pragma once

#include "ui/Menu.h"

// The menu over the story achievements.
class StoryAchievementsMenu : public Menu {};
