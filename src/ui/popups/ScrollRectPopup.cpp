#include "ui/popups/ScrollRectPopup.h"

#include "core/Extensions.h"
#include "core/debug/DebugManager.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/controls/Slider.h"
#include "input/SelectableObject.h"

template class Registered<ScrollRectPopup>;

namespace {

constexpr float GLIDE_SECONDS = .1f;

}  // namespace

void ScrollRectPopup::Init() {
    scrollRect = object->FindBelow<ScrollView>(Reach::Everything);
    scrollRect->onMoved.Subscribe(this, &ScrollRectPopup::OnScrollRectValueChanged);
    slider = object->FindBelow<Slider>(Reach::Everything);
    if (!slider) return DebugManager::Log("Can't find any slider in hierarchy");
    slider->onChanged.Subscribe(this, &ScrollRectPopup::ChangeScrollPos);
}

void ScrollRectPopup::PopulateElement(const Object& element) {
    if (!std::exchange(_firstElement, true)) OverrideStartSlot(element.Get<SelectableObject>());
}

void ScrollRectPopup::ResetScrollRect() { scrollRect->ScrollToStart(); }

void ScrollRectPopup::ChangeScrollPos(float sliderValue) { scrollRect->SetNormalizedY(1 - sliderValue); }

void ScrollRectPopup::ChangeScrollRectHorizontalValue(const Object& element) {
    GlideTo(Extensions::ScrollToHorizontalCeneter(*scrollRect, element));
}

void ScrollRectPopup::ChangeScrollRectVerticalValue(const Object& element) {
    GlideTo(Extensions::ScrollToVerticalCeneter(*scrollRect, element));
}

void ScrollRectPopup::OnScrollRectValueChanged(Vec2 position) {
    if (slider) slider->SetValueSilently(1 - position.y);
}

void ScrollRectPopup::GlideTo(float target) {
    _glide.Stop();
    _glide = StartRoutine(MoveTo(target, scrollRect->horizontal, scrollRect->vertical));
}

// The one target holds for both axes.
Routine ScrollRectPopup::MoveTo(float target, bool horizontal, bool vertical) {
    const double start = Time::RealNow();
    const Vec2 from = scrollRect->NormalizedPosition();
    const Vec2 to{horizontal ? target : from.x, vertical ? target : from.y};
    while (Time::RealNow() - start < GLIDE_SECONDS) {
        scrollRect->SetNormalizedPosition(Lerp(from, to, static_cast<float>(Time::RealNow() - start) / GLIDE_SECONDS));
        co_await NextFrame();
    }
    scrollRect->SetNormalizedPosition(to);
}
