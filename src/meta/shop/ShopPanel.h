#pragma once

#include "engine/scene/Component.h"

class FadeGroup;

// One of the shop's pages, of which one is seen at a time; at first none. It has a `FadeGroup` beside it.
class ShopPanel : public Component {
public:
    enum class Type { Main, Upgrades, OutOfCurrency, SingleItem };

    virtual void Hide();
    virtual void Show();
    virtual void OnPanelDisable() {}  // the shop has closed
    virtual void OnPanelEnable() {}   // the shop opens

    Type type = Type::Main;
    bool IsOpen() const { return _isOpen; }

    static void Describe(Class<ShopPanel>& table);

protected:
    void OnCreated() override;

private:
    bool _isOpen = false;
};
