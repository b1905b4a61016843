#pragma once

#include "world/places/OrderTarget.h"
#include "world/stations/ServicePoint.h"

// One line at the till: the place at which a guest waits to pay, and the point that answers a tap on it.
class CheckoutTarget : public OrderTarget {};
class CheckoutPoint : public ServicePoint {};
