#include "presentation/camera/CameraMovement.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/widgets/Canvas.h"

template class Registered<CameraMovement>;

void CameraMovement::MoveTo(Vec2 position, float size, float seconds, Callback onArrived) {
    if (onArrived) _onArrived.push_back(std::move(onArrived));
    _targetPosition = position;
    _targetSize = size;
    _secondsLeft = seconds;
    if (!IsMoving()) Arrive();
}

void CameraMovement::OnFrame() {
    if (!IsMoving()) return;
    if (_secondsLeft <= Time::Delta() + Time::TOLERANCE) return Arrive();
    const float share = Time::Delta() / _secondsLeft;
    _secondsLeft -= Time::Delta();
    const Camera& camera = *cameras.at(0);
    PutCameras(Lerp(camera.object->Position().XY(), _targetPosition, share),
               Lerp(camera.halfHeight, _targetSize, share));
}

// A callback may start the next move, so this one is over before any is called.
void CameraMovement::Arrive() {
    _secondsLeft = 0;
    PutCameras(_targetPosition, _targetSize);
    for (const Callback& callback : std::exchange(_onArrived, {})) callback();
}

// The canvases follow at once, or points of the world would land beside their place on them for a frame.
void CameraMovement::PutCameras(Vec2 position, float size) {
    for (const Ref<Camera>& camera : cameras) {
        camera->object->SetPosition({position, camera->object->Position().z});
        camera->halfHeight = size;
    }
    Canvas::UpdateAll();
}
