/*
 * Instantiates the registration of a component without fields or behaviour.
 */
#include "core/config/ServicesConfig.h"

#include "engine/data/Class.h"

template class Registered<ServicesConfig>;
