#include "core/delivery/StreamingAssetsManager.h"

#include "engine/data/Class.h"

template class Registered<StreamingAssetsManager>;
