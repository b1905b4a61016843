#pragma once

#include <functional>
#include <optional>

#include "meta/shop/ShopPanel.h"

class BoosterObject;
class Button;
namespace Root {
class Button;
class SkinableImage;
class Text;
}  // namespace Root

// The shop's page on which one thing is bought: a few of a booster, or a life. A life can also be had for an advert.
class PurchasePanel : public ShopPanel {
public:
    struct Answers {
        std::function<void()> purchased;
        std::function<void()> failed;  // the player has too few diamonds
        std::function<void()> close;   // also once a life has come back by itself
    };

    void InitBooster(const std::string& boosterId, Answers answers);
    void InitLife(int cost, Answers answers);
    void Hide() override;

    static void RewardForAd();

    Ref<Root::Text> header, purchaseDescription, countText;
    Ref<BoosterObject> boosterObject;
    Ref<Object> lifeObject;  // in place of the booster
    Ref<Root::SkinableImage> lifeImage;
    Ref<Root::Text> lifeCountText;
    Ref<Root::Button> purchaseButton, watchAdButton;
    Ref<Button> closeButton;

    static void Describe(Class<PurchasePanel>& table);

protected:
    void OnFirstFrame() override;

private:
    void Offer(bool isBooster, std::optional<int> price, Answers answers);
    void OnPurchaseButtonClick();
    void OnWatchAdButtonClick();
    static void Answer(std::function<void()> answer) { answer(); }  // a copy: the panel may be filled anew meanwhile
    Routine LifeTimer();

    std::function<bool()> _purchase;
    Answers _answers;
};
