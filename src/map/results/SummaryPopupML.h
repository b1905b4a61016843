#pragma once

#include "map/results/SummaryPopup.h"

// The result of a level in the mystery location.
class SummaryPopupML : public SummaryPopup {};
