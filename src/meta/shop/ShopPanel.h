#pragma once

#include "engine/scene/Object.h"

// One of the shop's panels. Its object is active while it is the one that is seen.
class ShopPanel : public Component {
public:
    virtual void Show() { object->SetActive(true); }
    virtual void Hide() { object->SetActive(false); }
    virtual void OnPanelDisable() {}  // the shop has closed
    virtual void OnPanelEnable() {}   // the shop opens

    bool IsOpen() const { return object->IsActiveSelf(); }
};
