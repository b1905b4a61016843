#include "ui/UIConfig.h"

#include "engine/data/Class.h"

template class Registered<UIConfig>;
