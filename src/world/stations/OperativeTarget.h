#pragma once

#include "world/paths/PathTarget.h"

enum class InteractionType { Default, Service, Cleaning, Checkout, NoNo };

// A station that an operative walks to and works at.
class OperativeTarget : public PathTarget {};
