#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "meta/economy/PurchaseManager.h"

class InputView;
class Text;
namespace Root {
class SkinableImage;
}

// Shows the player's lives and currencies in the free-to-play edition, and refills the lives, seen or not. In the
// premium edition it stays hidden, whatever it is told.
class CurrencyCanvas : public Component {
public:
    using Currencies = std::vector<PurchaseManager::PriceCurrency>;

    void Show(bool showAddButton, bool showOnTop);           // all three counters, above the popups or below them
    void HighlightCurrencies(const Currencies& currencies);  // all three, and only these above the popups
    void ShowCurrenciesForUpgrades();                        // all three, above the popups
    void ShowSimple(const Currencies& currencies);           // only these, and never the lives
    void Hide();
    void OfferTo(InputView& view) const;  // what of it can be worked from there: a popup in front may cover it

    void Refresh();
    void OnCurrencyChange() { Refresh(); }

    // Where flying rewards land.
    Vec3 GetVirtualCurrencyPosition() const;
    Vec3 GetPremiumCurrencyObjectPosition() const;
    Vec3 GetPlayerLivesObjectPosition() const;

    Ref<Object> popups, onTopCanvas;  // its siblings: it stands just before or after the first
    Ref<Object> fullCanvasParent, livesObject, virtualCurrencyObject, premiumCurrencyObject;
    Ref<Object> simpleCanvasParent, simpleVirtualPanel, simplePremiumPanel;
    Ref<Text> livesCountText, livesTimerText;
    Ref<Root::SkinableImage> heartsIcon;
    Ref<Object> addButton;  // may be none

    static void Describe(Class<CurrencyCanvas>& table);

protected:
    void OnFirstFrame() override;

private:
    void Present(Object& panel, bool onTop);
    void GatherCounters();
    Routine KeepLives();
    void ShowLives();
};
