#pragma once

#include "ui/Menu.h"

// Greets the player, and leads to the map.
class MainMenu : public Menu {};
