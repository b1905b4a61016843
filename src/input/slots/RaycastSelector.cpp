/*
 * Moves a selection from slot to slot by direction. `CastConeAll` sweeps growing circles from the
 * current slot and gathers accessors whose slots have an active station; `GetSlotToByDirection`
 * narrows these to the current group, lets the caller's rule or the score choose, and stores the
 * winner in `currentSlot`. The next sweep starts from there. When nothing is chosen, the selection
 * stays as it was.
 */
#include "input/slots/RaycastSelector.h"

#include "engine/data/Class.h"
#include "engine/queries/Queries.h"

template class Registered<RaycastSelector>;

namespace {

constexpr float MIN_DISTANCE = .1f;
constexpr float ORIGIN_SHAPE_FACTOR = 2.75f, DIRECTION_SHAPE_FACTOR = .2f;  // how the two scores fall off

}  // namespace

void RaycastSelector::Describe(Class<RaycastSelector>& table) {
    // Stored under another name than the member: the value set in the data is where the selection
    // begins.
    table.Field("initialSlot", &RaycastSelector::currentSlot);
    table.Field<&RaycastSelector::initialCircleRadius>();
    table.Field<&RaycastSelector::circleRadiusAtFinish>();
    table.Field<&RaycastSelector::castRange>();
    table.Field<&RaycastSelector::stepFactor>();
    table.Field<&RaycastSelector::layerMask>();
    table.Field<&RaycastSelector::createDebugTrail>();
    table.Field<&RaycastSelector::circleColliderDEBUG>();
}

SelectableObject* RaycastSelector::GetSelectedObject() const {
    return currentSlot && currentSlot->slot ? currentSlot->slot->GetActiveStation() : nullptr;
}

SelectableSlot* RaycastSelector::GetSlotToByDirection(Vec2 direction, const Choice& choose) {
    std::vector<Accessor*> usable = CastConeAll(direction);
    // While the current slot is active the choice stays within its group; once it is gone or
    // inactive, other groups are open too.
    if (currentSlot && currentSlot->object->IsActiveInHierarchy())
        std::erase_if(usable, [&](const Accessor* other) { return other->group.Get() != currentSlot->group.Get(); });
    if (usable.empty()) return nullptr;
    const auto score = [&](const Accessor* other) { return ChoiceCriterium(*other, direction); };
    // The candidates come nearest first and `max` keeps the first of equals, so a tie goes to the
    // nearer one.
    Accessor* const chosen = choose ? choose(SweepStart(direction), usable) : std::ranges::max(usable, {}, score);
    if (!chosen) return nullptr;
    Select(chosen);
    return currentSlot->slot;
}

std::vector<RaycastSelector::Accessor*> RaycastSelector::CastConeAll(Vec2 direction) {
    ClearDebugTrail();
    std::vector<Accessor*> found;
    // A step of zero would keep the loop from ending, and `castRange` is a divisor. With its
    // default of 0 nothing is found.
    if (std::min({castRange, initialCircleRadius, circleRadiusAtFinish, stepFactor}) <= 0) return found;
    const Vec2 start = SweepStart(direction);
    float way = std::min(initialCircleRadius / 2, MIN_DISTANCE);
    do {
        // The step is also the radius, so each circle reaches back to the centre of the one
        // before. With the default radii and a range of 2, `way` starts at .05, the first step is
        // .11 and the circle lies at .16; the next step is about .13.
        const float step = Lerp(initialCircleRadius, circleRadiusAtFinish, Clamp01(way / castRange)) * stepFactor;
        way += step;
        if (createDebugTrail) LeaveDebugCircle(start + direction * way, step);
        for (const Collider* collider : Queries::InCircle(start + direction * way, step, layerMask)) {
            Accessor* const accessor = collider->object->Get<Accessor>();
            const bool usable =
                accessor && accessor != currentSlot && accessor->slot && accessor->slot->GetActiveStation();
            // Overlapping circles meet the same accessor repeatedly, but it is listed once.
            if (usable && std::ranges::count(found, accessor) == 0) found.push_back(accessor);
        }
    } while (way < castRange);
    std::ranges::stable_sort(found, {},
                             [&](const Accessor* hit) { return (hit->object->Position().XY() - start).Length(); });
    return found;
}

void RaycastSelector::ClearDebugTrail() {
    for (Object* circle : std::exchange(CastedCircles, {}))
        if (circle) circle->Destroy();
}

void RaycastSelector::LeaveDebugCircle(Vec2 center, float radius) {
    if (!circleColliderDEBUG) return;
    Object* const circle = circleColliderDEBUG->Copy(object);
    circle->SetPosition({center, circle->Position().z});
    circle->SetScale({radius, radius});
    CastedCircles.push_back(circle);
}

Rect RaycastSelector::ExtractSlotPosition() const {
    // Without a current slot this is a rectangle of no size, so the sweep starts at the object
    // itself.
    return currentSlot ? currentSlot->GetBounds() : Rect::Around(object->Position().XY(), {});
}

Vec2 RaycastSelector::SweepStart(Vec2 direction) const {
    const Rect slot = ExtractSlotPosition();
    // A quarter of the size off the centre: for a slot 2 wide and a push to the right, .5 to the
    // right, still inside the slot.
    return slot.Center() + direction * slot.Size() / 4;
}

// With a range of 2, a slot 1 straight ahead scores about .85, while one 1 ahead and 1 aside
// scores about .61 * .63 = .39. Both distances are held at `MIN_DISTANCE` or more, which avoids a
// division by zero and makes tiny offsets count alike.
float RaycastSelector::ChoiceCriterium(const Accessor& accessor, Vec2 direction) const {
    const Vec2 origin = ExtractSlotPosition().Center();
    const Vec2 way = accessor.GetBounds().ClosestPoint(origin) - origin;
    const float nearness = 1 - Clamp01(std::pow(std::max(way.Length(), MIN_DISTANCE) / castRange, ORIGIN_SHAPE_FACTOR));
    const float aside = std::max(std::abs(Cross(direction, way)), MIN_DISTANCE);
    return nearness * std::pow(MIN_DISTANCE / aside, DIRECTION_SHAPE_FACTOR);
}
