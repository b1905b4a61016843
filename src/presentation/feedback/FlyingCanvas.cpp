/*
 * Launches pictures across the screen: it copies a template as its own child, sets the copy up by
 * the type of flight, and starts it. The copy looks after itself from then on.
 */
#include "presentation/feedback/FlyingCanvas.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "ui/UIManager.h"

template class Registered<FlyingCanvas>;

namespace {

struct FlightManner {
    std::optional<float> flyingTime;  // none: the template's own
    float itemMaxScale, itemLoopTime;
};
// By `FlyingObjectType`.
constexpr FlightManner FLIGHT_MANNERS[] = {{.5f, 1.2f, 5}, {1.f, 2, .25f}, {{}, 1, .25f}};

}  // namespace

void FlyingCanvas::Describe(Class<FlyingCanvas>& table) {
    table.Field<&FlyingCanvas::prefab>();
    table.Field<&FlyingCanvas::starPrefab>();
}

Ref<FlyingObject> FlyingCanvas::FlyItem(Flight flight) {
    const Object& flyingTemplate = flight.type == FlyingObjectType::Star ? *starPrefab : *prefab;
    return FlyItem(flyingTemplate, std::move(flight));
}

Ref<FlyingObject> FlyingCanvas::FlyItem(const Object& flyingTemplate, Flight flight) {
    Object* const copy = flyingTemplate.Copy(object);
    copy->SetActive(true);
    FlyingObject* const flying = copy->GetOrAdd<FlyingObject>();

    // The type is the index, so a new type needs its own row at the same place.
    const FlightManner& manner = FLIGHT_MANNERS[static_cast<int>(flight.type)];
    flying->flyingTime = manner.flyingTime.value_or(flying->flyingTime);
    flying->itemMaxScale = manner.itemMaxScale;
    flying->itemLoopTime = manner.itemLoopTime;
    flying->fade = flight.fade;
    flying->scale = flight.scale;
    // A sprite that is given takes precedence, even for a coin.
    if (flight.sprite) {
        flying->SetSprites({flight.sprite}, flight.scaleImage);
    } else if (flight.type == FlyingObjectType::Coin) {
        flying->SetSprites(M::UI()->PayoutSpritesFlying(), flight.scaleImage);
    }
    // Comes last, because without an animator the flight starts within this call and reads the
    // settings made above. Both points are converted to the canvas's space, as the copy moves by
    // its local position.
    flying->Fly(GetLocalPointFromWorld(flight.from), GetLocalPointFromWorld(flight.to), std::move(flight.onArrival),
                flight.peakInX);
    return flying;
}
