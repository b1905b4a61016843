#pragma once

#include "ui/Popup.h"

// Offers one thing to buy.
class PurchasePopup : public Popup {};
