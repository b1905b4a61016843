#include "ui/menus/LoadingMenu.h"

#include "engine/data/Class.h"

template class Registered<LoadingMenu>;
