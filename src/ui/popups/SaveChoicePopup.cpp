#include "ui/popups/SaveChoicePopup.h"

#include "engine/data/Class.h"

template class Registered<SaveChoicePopup>;
