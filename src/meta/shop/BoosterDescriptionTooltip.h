#pragma once

#include "ui/Popup.h"

class BoosterObject;

// Tells what a booster does.
class BoosterDescriptionTooltip : public Popup {
public:
    using Popup::Open;
    void Open(std::string boosterName, std::string boosterId, std::string description);  // the texts are keys

    Ref<Root::Text> descriptionLabel;
    Ref<BoosterObject> boosterIcon;

    static void Describe(Class<BoosterDescriptionTooltip>& table);
};
