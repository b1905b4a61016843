#pragma once

#include "engine/scene/Object.h"

// Holds the labels that rise where score is earned.
class ScoreLabelCanvas : public Component {};
