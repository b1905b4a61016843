#include "ui/popups/ScrollRectPopup.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/controls/Slider.h"

template class Registered<ScrollRectPopup>;

void ScrollRectPopup::Init() {
    scrollRect = object->FindBelow<ScrollView>(Reach::Everything);
    scrollRect->onMoved.Subscribe(this, &ScrollRectPopup::OnScrollRectValueChanged);
    slider = object->FindBelow<Slider>(Reach::Everything);
    if (!slider) return DebugManager::Log("Can't find any slider in hierarchy");
    slider->onChanged.Subscribe(this, &ScrollRectPopup::ChangeScrollPos);
}

void ScrollRectPopup::ResetScrollRect() { scrollRect->ScrollToStart(); }

void ScrollRectPopup::ChangeScrollPos(float sliderValue) { scrollRect->SetNormalizedY(1 - sliderValue); }

void ScrollRectPopup::OnScrollRectValueChanged(Vec2 position) {
    if (slider) slider->SetValueSilently(1 - position.y);
}
