#include "presentation/popups/StoryTextPopup.h"

#include "engine/data/Class.h"

template class Registered<StoryTextPopup>;
