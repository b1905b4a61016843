#include "plays/player/Finger.h"

#include "engine/graphics/Camera.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/queries/Queries.h"
#include "engine/widgets/Canvas.h"
#include "input/PlayerController.h"

namespace {

// How far the nearest other thing that can be tapped is from the point, as far as that matters to a tap.
float Clearance(Vec2 point, const Object& target) {
    float clearance = PlayerController::INPUT_RADIUS;
    for (const Collider* other : Queries::InCircle(point, clearance, LayerMask().Without(Layer::Accessors)))
        if (other->object != &target) clearance = std::min(clearance, (other->ClosestPointOfBounds(point) - point).Length());
    return clearance;
}

Vec2 AimAt(const Collider& collider) {
    std::vector<Vec2> points;
    for (const float x : {.5f, .3f, .7f, .1f, .9f})
        for (const float y : {.5f, .3f, .7f, .1f, .9f}) points.push_back(collider.Bounds().At({x, y}));
    return std::ranges::max(points, {}, [&](Vec2 point) { return Clearance(point, *collider.object); });
}

}  // namespace

void Finger::Tap(const Object& target) {
    const Collider* const collider = target.Get<Collider>();
    ScriptedDevice::Click(collider ? Camera::Main()->WorldToScreen(AimAt(*collider)) : Canvas::ScreenRect(target).Center());
}
