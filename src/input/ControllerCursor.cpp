#include "input/ControllerCursor.h"

#include "engine/base/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/queries/Queries.h"

void ControllerCursor::Move(Vec2 stick) {
    SetPosition(Camera::Main()->View().ClosestPoint(object->Position().XY() + stick * speed * Time::RealDelta()));
}

Object* ControllerCursor::GetReceiver() const {
    const auto hits = Queries::AtPoint(object->Position().XY(), LayerMask().Without(Layer::Accessors));
    return hits.empty() ? nullptr : hits.front()->object;
}
