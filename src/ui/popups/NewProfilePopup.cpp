#include "ui/popups/NewProfilePopup.h"

#include "engine/data/Class.h"

template class Registered<NewProfilePopup>;
