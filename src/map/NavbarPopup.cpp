#include "map/NavbarPopup.h"

#include "engine/data/Class.h"

template class Registered<NavbarPopup>;
