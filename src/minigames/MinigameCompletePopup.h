#pragma once

#include "presentation/popups/Banners.h"

// Passes over the frame when a minigame is solved.
class MinigameCompletePopup : public Banner {
public:
    void PlayLastCustomerSound();  // for the animator

    static void Describe(Class<MinigameCompletePopup>& table);
};
