#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class CollectibleRoot;
class Image;
class Sprite;
namespace Root {
class SkinableImage;
class SkinableText;
}  // namespace Root

// A keepsake that the player can buy. Its object's name is its key in the profile. The animator beside it shows its
// state; the code only says what has happened.
class Collectible : public Component {
public:
    enum class State { Locked, Unlocked, Purchased };

    State GetState() const;  // locked until the one it comes after is bought
    const std::string& CollectibleName() const { return collectibleName; }
    bool RequiredLevelComplete() const;
    bool IsAffordable() const;
    bool CanBePurchased() const { return IsAffordable() && RequiredLevelComplete(); }
    bool Purchased() const;

    void ShowState();         // at once, as it looks when the player comes in
    void UpdatePriceLabel();  // and the lock in its place
    void OpenPurchasePopup();

    std::string collectibleName, collectibleDescription;  // text ids
    int price = 0;                                        // in diamonds
    std::string requiredLevel;                            // to be completed first; empty: none
    Ref<Collectible> after;                               // to be bought first; none: for sale from the beginning
    Asset<Sprite> purchaseImage;                          // in the popup; none: that of `thing`

    Ref<Image> thing;  // what is bought
    Ref<Root::SkinableText> priceLabel;
    Ref<Object> lockIcon;
    Ref<Root::SkinableImage> priceLabelBackground;

    // What stands elsewhere in the room, and is seen only once this is bought. Their animators get "skip" or "animate".
    std::vector<Ref<Object>> additionalObjects;

    static void Describe(Class<Collectible>& table);

protected:
    void OnCreated() override;

private:
    void Purchase();
    void ShowAdditionalObjects(bool instant) const;
    void HideAdditionalObjects() const;
    void OnPurchaseAnimationEnd();
    void OnUnlockAnimationEnd();

    void Trigger(std::string_view happening) const;
    CollectibleRoot& Room() const;
};
