#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Component.h"

class Animator;
class Button;
class Image;
struct UpgradesSheetData;
namespace Root {
class Text;
}

// The card of one upgrade: what is had of it, and what its next level brings and costs.
class UpgradePanel : public Component {
public:
    // `bought` is the highest level that is had, from 0; -1 for none. A level without a price cannot be bought.
    void Init(const UpgradesSheetData& offer, int bought, std::function<void()> onPurchaseClick);
    void ShowAsBought();                           // the last star lights up, and the icon pops in
    void SetLock(const UpgradesSheetData& offer);  // until the level that brings it

    Ref<Root::Text> nameLabel, description, priceLabel, lockLabel;
    std::vector<Ref<Object>> stars;  // three, each with an animator and its "Lit"
    Ref<Image> iconImage;
    Ref<Button> buyButton;
    Ref<Object> mainObjectsHolder, lockImage, maxedTickImage, recommendationParent, unlockedOnLaterEpisodeParent;
    Ref<Animator> tickAnimator, iconAnimator;  // these and the stars': "Show"

    static void Describe(Class<UpgradePanel>& table);

protected:
    void OnCreated() override;

private:
    void ShowStars(int levels, int lit);

    std::function<void()> _onPurchaseClick;
    Ref<Animator> _lastStar;
};
