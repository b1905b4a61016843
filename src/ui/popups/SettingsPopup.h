#pragma once

#include "ui/RaisedPopup.h"

// The pause popup, and behind it the settings and the help.
class SettingsPopup : public RaisedPopup {
public:
    bool IsHalfOpen() const { return isOpen; }
};
