#pragma once

#include "world/paths/PathWalker.h"

// A character whom the player leads.
class Operative : public PathWalker {};
