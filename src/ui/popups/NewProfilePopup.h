#pragma once

#include "ui/Popup.h"

// Takes the name of a profile.
class NewProfilePopup : public Popup {
public:
    using Popup::Open;
    void Open(bool /*firstProfile*/) { Open(); }
};
