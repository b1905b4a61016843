#pragma once

#include "ui/Popup.h"

class ScrollView;
class Slider;

// Base of the popups with a scroll view and a slider beside it, which is at 0 while the view is at its top.
class ScrollRectPopup : public Popup {
public:
    void Init() override;  // without `Popup::Init`: a subclass collects its selectable objects itself

    void ResetScrollRect();
    void ChangeScrollPos(float sliderValue);

protected:
    Ref<ScrollView> scrollRect;  // the first ones below the popup
    Ref<Slider> slider;          // may be none

private:
    void OnScrollRectValueChanged(Vec2 position);
};
