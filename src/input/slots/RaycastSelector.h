#pragma once

#include "input/slots/SelectableSlot.h"

// Picks the next slot in a direction, by sweeping ever larger circles along a ray.
class RaycastSelector : public Component {
public:
    using Accessor = SelectableSlotRaycastAccessor;
    // A rule of the caller's own: it gets the start of the sweep and the candidates, and may answer none.
    using Choice = std::function<Accessor*(Vec2 start, const std::vector<Accessor*>& usable)>;

    void Select(Accessor* accessor) { currentSlot = accessor; }
    SelectableObject* GetSelectedObject() const;  // the station at the current slot; may be none

    // The one that lies nearest and most squarely in that direction becomes current. May be none.
    SelectableSlot* GetSlotToByDirection(Vec2 direction, const Choice& choose = {});
    std::vector<Accessor*> CastConeAll(Vec2 direction);  // the others with a station, the nearest first
    Rect ExtractSlotPosition() const;                    // of the current slot, or else this object's place

    Ref<Accessor> currentSlot;
    float initialCircleRadius = .1f, circleRadiusAtFinish = .5f;
    float castRange = 0;
    float stepFactor = 1;  // of the radius, from one circle to the next
    LayerMask layerMask{Layer::Accessors};

    // For developers: the circles of the last sweep, each a copy of this object, whose radius is 1.
    bool createDebugTrail = false;
    Ref<Object> circleColliderDEBUG;
    std::vector<Ref<Object>> CastedCircles;

    static void Describe(Class<RaycastSelector>& table);

private:
    Vec2 SweepStart(Vec2 direction) const;
    float ChoiceCriterium(const Accessor& accessor, Vec2 direction) const;
    void ClearDebugTrail();
    void LeaveDebugCircle(Vec2 center, float radius);
};
