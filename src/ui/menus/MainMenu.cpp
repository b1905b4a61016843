#include "ui/menus/MainMenu.h"

#include "engine/data/Class.h"

template class Registered<MainMenu>;
