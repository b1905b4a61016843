#pragma once

#include <limits>

#include "engine/scene/Component.h"
#include "presentation/camera/ViewFit.h"

class CameraConfig;

// A frame, on a canvas in the world, around the part of a cutscene that screens of every shape show.
class AspectCommonFrame : public Component {
public:
    void ToggleDisplay();

protected:
    void OnFrame() override { DrawFrame(); }

private:
    static constexpr float UNSEEN = std::numeric_limits<float>::max();

    void DrawFrame();
    void CalculateSize(CameraConfig& config);
    void GetBordersFromCameraSettings(const AspectRatioSettings& settings);

    Ref<CameraConfig> _lastCameraConfig;
    float _minSize = UNSEEN;  // the smallest camera size of that configuration

    // Of the narrowest shape that any configuration has had.
    float _minAspectRatio = UNSEEN;
    float _minAspectHeight = 0;

    Vec2 _shift;  // x of the narrowest shape, y of the widest
};
