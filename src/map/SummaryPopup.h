#pragma once

#include "ui/Popup.h"

// The result of a level.
class SummaryPopup : public Popup {};
