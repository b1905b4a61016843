#pragma once

#include "ui/Popup.h"

class Image;

// The result of a level: its score and what was reached. Leaving it ends the level.
class SummaryPopup : public Popup {
public:
    using Popup::Open;
    void Open(std::string_view location, std::string_view level);  // "3" and "7a"
    void Continue();
    bool Escape() override;
    void OnOpenAnimationFinish() override;

    // Any of these may be none. A mark shows its own sprite while it is missed.
    Ref<Root::Text> scoreCount;
    std::vector<Ref<Image>> stars;
    Ref<Image> critter, diamond;

    static void Describe(Class<SummaryPopup>& table);
};
