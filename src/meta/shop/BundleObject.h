#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Image;
class BoosterObject;
struct BundleData;
namespace Root {
class Button;
class Text;
}  // namespace Root

// One tile of the shop, which stands empty until `Show`. It only tells of a press on its button.
class BundleObject : public Component {
public:
    void Init(const BundleData& bundle, std::function<void()> onBuy);
    void Show();
    virtual void Refresh() {}  // something has been bought

    Ref<Root::Button> buyButton;  // all that the tile for more offers has
    Ref<Image> priceImage;
    Ref<Object> tagPanel;  // with a text

    // Not every kind of tile has these.
    Ref<Image> bundleImage;
    Ref<Root::Text> nameLabel, amountLabel;

    static void Describe(Class<BundleObject>& table);

protected:
    void OnEnabled() override;
    virtual void ShowContent(const BundleData& bundle);
};

// Several things for one price: an image, and a panel below `kitContent` for each.
class KitBundleObject : public BundleObject {
public:
    Ref<Object> itemPanelTemplate, kitContent;

    static void Describe(Class<KitBundleObject>& table);

protected:
    void ShowContent(const BundleData& kit) override;
};

// A number of one booster, which tells what it does when it is pressed.
class BoosterBundleObject : public BundleObject {
public:
    void Refresh() override;

    Ref<BoosterObject> boosterObject;

    static void Describe(Class<BoosterBundleObject>& table);

protected:
    void ShowContent(const BundleData& bundle) override;
};
