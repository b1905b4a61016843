#pragma once

#include <functional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Camera;

// Takes the cameras that show the world from one view to the next: linearly, on game time.
class CameraMovement : public Component {
public:
    using Callback = std::function<void()>;

    // At once for 0 seconds or less. The callback of a move that this one cuts short runs at the end of this one.
    void MoveTo(Vec2 position, float size, float seconds, Callback onArrived);
    bool IsMoving() const { return _secondsLeft > 0; }
    float SecondsLeft() const { return _secondsLeft; }

    std::vector<Ref<Camera>> cameras;  // they have one view

protected:
    void OnFrame() override;

private:
    void Arrive();
    void PutCameras(Vec2 position, float size);

    Vec2 _targetPosition;
    float _targetSize = 0, _secondsLeft = 0;
    std::vector<Callback> _onArrived;
};
