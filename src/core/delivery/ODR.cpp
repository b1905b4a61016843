#include "core/delivery/ODR.h"

#include "engine/data/Class.h"

template class Registered<ODR>;
