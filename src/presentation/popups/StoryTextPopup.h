#pragma once

#include <string>

#include "ui/Popup.h"

// A line of narration within a level. The script opens and closes it, and the level goes on behind it.
class StoryTextPopup : public Popup {
public:
    using Popup::Open;
    void Open(std::string text);  // as it stands
    bool Escape() override { return false; }
};
