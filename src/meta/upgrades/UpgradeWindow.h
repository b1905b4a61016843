#pragma once

#include <vector>

#include "engine/scene/Component.h"

class Image;
struct UpgradesSheetData;
namespace Root {
class Text;
}

// An upgrade in the list of them all: what the player has of it, and the price of its next level.
class UpgradeWindow : public Component {
public:
    void SetUpgrade(const UpgradesSheetData& offer);

    Ref<Image> image, currencyImage;
    Ref<Root::Text> upgradeName, description, price;
    std::vector<Ref<Image>> stars;  // one a level

    static void Describe(Class<UpgradeWindow>& table);
};
