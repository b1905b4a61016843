#include "map/ChapterPopup.h"

#include "engine/data/Class.h"

template class Registered<ChapterPopup>;
