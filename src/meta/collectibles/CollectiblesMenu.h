#pragma once

#include "ui/Menu.h"

// The menu over the collectibles.
class CollectiblesMenu : public Menu {};
