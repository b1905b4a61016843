/*
 * Registers a component that consists of colour constants alone.
 */
#include "core/debug/MaterialManager.h"

#include "engine/data/Class.h"

template class Registered<MaterialManager>;
