#pragma once

#include "ui/Popup.h"

// The bar of level buttons below the map.
class NavbarPopup : public Popup {
public:
    void ClearLevelButtons() { buttonsInitialized = false; }

    bool buttonsInitialized = false;
    bool scoreAnimated = false;  // the result of the last level has been shown on its button
};
