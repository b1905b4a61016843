#pragma once

#include "ui/Popup.h"

// The result of a level in the mystery location.
class SummaryPopupML : public Popup {};
