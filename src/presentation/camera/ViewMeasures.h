#pragma once

#include "presentation/camera/ViewFit.h"

// The view for a shape that lies between two others.
ViewFit CalculateSetupFromLimits(float aspect, const AspectRatioSettings& upper, const AspectRatioSettings& lower);

// What a screen shows beyond a shape, in whole pixels of a canvas, and how far the view gives way, in units of the
// world, so that a HUD that grows by as much covers it.
struct Compensation {
    float additionalHudSize;
    float shift;
};
Compensation GetAspectSizeCompensationShift(float referenceHeight, float aspect, float referenceAspect);
float GetCompensationShift(float pixels);

// How long a rectangle's shadow is on an axis, when it is turned against that by 0 to 90 degrees.
float GetProjectionLength(float parallelSize, float orthogonalSize, float degrees);
