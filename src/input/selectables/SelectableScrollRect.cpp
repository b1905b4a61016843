/*
 * Moves the scroll bar of the same object while a direction along it is held. The bar's own
 * direction decides which push raises the value; a push across it returns false, so that it stays
 * free for other uses.
 */
#include "input/selectables/SelectableScrollRect.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/ScrollBar.h"

template class Registered<SelectableScrollRect>;

namespace {

// The push that raises the value, by `SlideDirection`, and the opposite one.
constexpr std::pair<AxisDirection, AxisDirection> PUSHES[] = {{AxisDirection::E, AxisDirection::W},
                                                              {AxisDirection::W, AxisDirection::E},
                                                              {AxisDirection::N, AxisDirection::S},
                                                              {AxisDirection::S, AxisDirection::N}};

}  // namespace

void SelectableScrollRect::Describe(Class<SelectableScrollRect>& table) {
    table.Base<SelectableObject>();
    table.Field<&SelectableScrollRect::scrollSpeed>();
}

bool SelectableScrollRect::TryHandleDirection(AxisDirection direction, AxisDirection, ActionButtonEventType) {
    ScrollBar* const bar = object->Get<ScrollBar>();
    if (!bar) return false;
    // The enum value is the index, so `PUSHES` must keep the order of `SlideDirection`.
    const auto [raises, lowers] = PUSHES[static_cast<int>(bar->direction)];
    if (direction != raises && direction != lowers) return false;
    // Scaled by the time passed, so the speed does not hang on the frame rate: at .1, a frame of
    // .02 seconds moves the value by .002.
    bar->SetValue(bar->GetValue() + (direction == raises ? 1 : -1) * scrollSpeed * Time::RealDelta());
    return true;
}
