#pragma once

#include "world/paths/PathTarget.h"

// A place at which guests order.
class OrderTarget : public PathTarget {};
