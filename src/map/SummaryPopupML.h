#pragma once

#include "map/SummaryPopup.h"

// The result of a level in the mystery location.
class SummaryPopupML : public SummaryPopup {};
