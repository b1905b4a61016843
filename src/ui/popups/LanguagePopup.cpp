#include "ui/popups/LanguagePopup.h"

#include "engine/data/Class.h"

template class Registered<LanguagePopup>;
