#pragma once

#include "ui/Popup.h"

// The choice between the device's save and the cloud's.
class SaveChoicePopup : public Popup {};
