#include "input/FocusCone.h"

#include "engine/widgets/controls/ScrollView.h"
#include "input/SelectableObject.h"
#include "ui/InputView.h"

namespace {

bool IsScrolledAway(const SelectableObject& slot, const Object& from) {
    const ScrollView* const list = slot.object->FindAbove<ScrollView>();
    if (!list || !list->Viewport() || from.FindAbove<ScrollView>() == list) return false;
    return !list->Viewport()->WorldBounds().Contains(slot.GetCenter());
}

// Also on an edge.
bool PointInTriangle(Vec2 point, Vec2 a, Vec2 b, Vec2 c) {
    const auto [least, most] = std::minmax({Cross(b - a, point - a), Cross(c - b, point - b), Cross(a - c, point - c)});
    return least >= 0 || most <= 0;
}

// Parallel ones never do.
bool LineSegmentsIntersection(Vec2 p1, Vec2 p2, Vec2 p3, Vec2 p4) {
    const float area = Cross(p2 - p1, p4 - p3);
    if (area == 0) return false;
    const auto [least, most] = std::minmax({Cross(p3 - p1, p2 - p1) / area, Cross(p3 - p1, p4 - p3) / area});
    return least >= 0 && most <= 1;
}

}  // namespace

FocusCone::FocusCone(Vec2 apex, Vec2 push, float degreesWide)
    : apex(apex),
      axis(push.Normalized()),
      left(Affine::Of(apex, degreesWide / 2, {SIDE, SIDE}) * axis),
      right(Affine::Of(apex, -degreesWide / 2, {SIDE, SIDE}) * axis) {}

bool FocusCone::Reaches(Rect bounds) const {
    if (Dot((bounds.Center() - apex).Normalized(), axis) <= std::cos(MAX_DEVIATION * RADIANS_PER_DEGREE)) return false;
    const Vec2 corners[] = {bounds.min, bounds.At({0, 1}), bounds.max, bounds.At({1, 0})};
    for (int i = 0; i < 4; ++i) {
        const Vec2 corner = corners[i], next = corners[(i + 1) % 4];
        if (PointInTriangle(corner, apex, left, right) || LineSegmentsIntersection(corner, next, apex, left) ||
            LineSegmentsIntersection(corner, next, apex, right))
            return true;
    }
    return false;
}

SelectableObject* FocusCone::FindNext(const InputView& view, const SelectableObject& from, Vec2 push,
                                      std::vector<SelectableObject*> candidates) {
    std::erase_if(candidates,
                  [&](const SelectableObject* slot) { return slot == &from || IsScrolledAway(*slot, *from.object); });
    const auto nearestWithin = [&](int degrees, const ScrollView* list = nullptr) -> SelectableObject* {
        const FocusCone cone(from.GetCenter(), push, degrees);
        SelectableObject* nearest = nullptr;
        float shortest = 0;
        for (SelectableObject* slot : candidates) {
            const float distance = (slot->object->Position().XY() - cone.apex).Length();
            if (!cone.Reaches(slot->GetBounds()) || (nearest && distance >= shortest)) continue;
            if (list && slot->object->FindAbove<ScrollView>() != list) continue;
            nearest = slot;
            shortest = distance;
        }
        return nearest;
    };
    // A list goes on, or turns its page, before the push leads out of it.
    const ScrollView* const list = from.object->FindAbove<ScrollView>();
    SelectableObject* found = list ? nearestWithin(view.baseAngle, list) : nullptr;
    if (!found) found = nearestWithin(view.baseAngle);
    for (const int degrees : view.rayiterations)
        if (!found) found = nearestWithin(degrees);
    return found;
}
