#pragma once

#include "ui/Popup.h"

// The frame in which a minigame is played.
class MinigamePopup : public Popup {
public:
    enum class PopupType { Popup500x500, Popup1000x750, Popup1500x1000, Popup1024x768 };

    PopupType type = PopupType::Popup1024x768;

    static void Describe(Class<MinigamePopup>& table);
};
