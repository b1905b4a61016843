#pragma once

#include <string>

#include "ui/Popup.h"

// Tells what a level asks for, and starts it.
class BriefingPopup : public Popup {
public:
    using Action = std::function<void()>;
    using Popup::Open;

    // It closes before either action runs, and runs at most one of them, once.
    void Open(std::string levelID, int difficulty, Action onPlay, Action onBack = {});
};
