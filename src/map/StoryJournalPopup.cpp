#include "map/StoryJournalPopup.h"

#include "engine/data/Class.h"

template class Registered<StoryJournalPopup>;
