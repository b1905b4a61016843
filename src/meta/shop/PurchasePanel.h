#pragma once

#include "engine/scene/Object.h"

// The page of a shop on which one offer is bought.
class PurchasePanel : public Component {};
