#pragma once

#include "world/places/OrderTargetOccupiable.h"

// What scripts call "TABLE", or "VISIT" when it is of that type.
class OrderTargetTable : public OrderTargetOccupiable {};
