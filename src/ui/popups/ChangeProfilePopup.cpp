#include "ui/popups/ChangeProfilePopup.h"

#include "engine/data/Class.h"

template class Registered<ChangeProfilePopup>;
