#pragma once

#include "engine/scene/Component.h"

class Item;

enum class CookerState { Idle, Cooking, Done, Burned };

struct CookerRecipe {
    Ref<Item> input, output;  // either may be none
};

// Turns one item into another over time, and burns what is left too long.
class ItemCooker : public Component {};
