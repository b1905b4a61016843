#pragma once

#include <functional>
#include <string>

#include "meta/shop/ShopPanel.h"

class Image;
class ScrollView;
class UpgradePanel;
class UpgradeProggresSlider;
namespace Root {
class Text;
}

// The shop's page for the upgrades of one place: a card for each, and a bar for each episode that their stars fill.
class UpgradeShopPanel : public ShopPanel {
public:
    void Init(int locationNumber, std::function<void()> onPurchase);  // which runs after every bought level
    void ScrollToLeft();

    void Show() override;
    void Hide() override;
    void OnPanelDisable() override { ToggleAnimations(false); }
    void OnPanelEnable() override { ToggleAnimations(true); }

    Ref<UpgradePanel> upgradePanelTemplate;
    Ref<ScrollView> upgradesScrollRect;
    Ref<Root::Text> headerText;
    Ref<Image> locationPanelImage;
    Ref<UpgradeProggresSlider> upgradeProgressSliderTemplate;
    Ref<Object> upgradeProgressSlidersContainer;
    Ref<Object> onTopCanvas;  // takes the map's wheel of the hour while the page is shown

    static void Describe(Class<UpgradeShopPanel>& table);

private:
    void SetUpgradeProgressSliders(const std::string& location);
    void Refresh();
    void FillBars(int stars);
    void OnUpgradePanelClicked(const std::string& uniqueId, int level);
    void OnUpgradePaid(const std::string& uniqueId, int level);
    void ToggleAnimations(bool show);

    int _locationNumber = 0;
    std::function<void()> _onPurchase;
    std::vector<Ref<UpgradePanel>> _upgradePanels;
    std::vector<Ref<UpgradeProggresSlider>> _upgradeProgressSliders;
    Ref<Object> _originalEnviroPopupParent;  // while the wheel is away from there
    int _originalEnviroPopupIndex = 0;
};
