/*
 * Stateless arithmetic for fitting views: blending two shapes, and turning spare screen into HUD
 * pixels and a camera shift.
 */
#include "presentation/camera/ViewMeasures.h"

#include "core/C.Constants.h"

ViewFit CalculateSetupFromLimits(float aspect, const AspectRatioSettings& upper, const AspectRatioSettings& lower) {
    // 0 at the lower shape and 1 at the upper one.
    const float t = InverseLerp(lower.Value(), upper.Value(), aspect);
    return {.size = Lerp(lower.cameraSize, upper.cameraSize, t),
            .position = Lerp(lower.cameraPosition, upper.cameraPosition, t)};
}

Compensation GetAspectSizeCompensationShift(float referenceHeight, float aspect, float referenceAspect) {
    // A height of 1000 at 2.25 against 2 leaves 250 pixels; the shift is minus half of that, in
    // world units.
    const float spare = std::ceil(referenceHeight * aspect - referenceHeight * referenceAspect);
    return {spare, GetCompensationShift(spare)};
}

float GetCompensationShift(float pixels) { return -pixels / (2 * PIXELS_PER_UNIT); }

float GetProjectionLength(float parallelSize, float orthogonalSize, float degrees) {
    const float angle = degrees * RADIANS_PER_DEGREE;
    return std::cos(angle) * parallelSize + std::sin(angle) * orthogonalSize;
}
