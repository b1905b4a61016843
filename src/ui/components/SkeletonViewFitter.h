#pragma once

#include "engine/scene/Component.h"

// Scales its object so that the skeleton on it fits the object's rectangle.
class SkeletonViewFitter : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Vec2 _graphicSize;
};
