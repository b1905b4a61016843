#pragma once

#include "ui/Popup.h"

// Asks the player to pay for something.
class PaymentPopup : public Popup {};
