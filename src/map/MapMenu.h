#pragma once

#include "ui/Menu.h"

// The menu over the map.
class MapMenu : public Menu {};
