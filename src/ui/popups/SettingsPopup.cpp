#include "ui/popups/SettingsPopup.h"

#include "engine/data/Class.h"

template class Registered<SettingsPopup>;
