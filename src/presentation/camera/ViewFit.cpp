/*
 * Works out a view from an aspect ratio and a table of shapes, without keeping any state.
 * `FitView` treats screens beyond either end of the table apart from those within it, and leaves
 * the arithmetic to the view measures. The first and last entries are taken as the limits, so the
 * table must run from widest to narrowest.
 */
#include "presentation/camera/ViewFit.h"

#include "core/C.Constants.h"
#include "engine/data/Class.h"
#include "presentation/camera/ViewMeasures.h"

void AspectRatioSettings::Describe(Class<AspectRatioSettings>& table) {
    table.Field<&AspectRatioSettings::aspectX>();
    table.Field<&AspectRatioSettings::aspectY>();
    table.Field<&AspectRatioSettings::cameraSize>();
    table.Field<&AspectRatioSettings::cameraPosition>();
    table.Field<&AspectRatioSettings::objectivesUIOffset>();
    table.Field<&AspectRatioSettings::boosterUIOffset>();
    table.Field<&AspectRatioSettings::minBonusLabelCanvasOffset>();
    table.Field<&AspectRatioSettings::additionalHudWidth>();
}

namespace {

// The size stays that of the widest shape, and the camera moves left by half the spare width. What
// it showed before thus lies at the right, and the spare strip at the left is for the HUD.
ViewFit FitBeyondWidest(const AspectRatioSettings& widest, float aspect, float height) {
    const auto [growth, shift] = GetAspectSizeCompensationShift(height, aspect, widest.Value());
    return {.size = widest.cameraSize,
            .position = widest.cameraPosition + Vec2{shift, 0},
            .hudGrowth = {growth, 0},
            .entry = 0};
}

// The same on its side: the width takes the part of the height.
ViewFit FitBeyondNarrowest(const AspectRatioSettings& narrowest, float aspect, float width) {
    const auto [growth, shift] = GetAspectSizeCompensationShift(width, 1 / aspect, 1 / narrowest.Value());
    // Size times aspect is half the visible width, which is held constant here: 7.1 at 4:3 becomes
    // 7.1 * 1.333 / 1.25 = 7.57 on a 5:4 screen.
    return {.size = narrowest.cameraSize * narrowest.Value() / aspect,
            .position = narrowest.cameraPosition + Vec2{0, shift},
            .hudGrowth = {0, growth}};
}

}  // namespace

ViewFit FitView(const AspectTable& table, float aspect, const FitRules& rules) {
    if (rules.shiftsSideways && aspect >= table.front().Value())
        return FitBeyondWidest(table.front(), aspect, rules.referenceSize.y);
    if (aspect < table.back().Value()) return FitBeyondNarrowest(table.back(), aspect, rules.referenceSize.x);

    // The check above ensures that an entry is found. In the default gameplay table 1.7 lies
    // between entries 0 and 1, and 1.5 between 2 and 3, so the two of equal ratio are not paired.
    // At or beyond the widest shape both limits are entry 0.
    const auto lower = std::ranges::find_if(table, [&](const auto& shape) { return shape.Value() <= aspect; });
    const auto upper = lower == table.begin() ? lower : lower - 1;
    ViewFit fit = CalculateSetupFromLimits(aspect, *upper, *lower);
    fit.entry = lower - table.begin();
    if (!rules.shiftsSideways && aspect >= rules.hudWideningAspect)
        fit.hudGrowth.x = std::trunc(lower->additionalHudWidth);
    return fit;
}

ViewFit FitBaseView(float aspect) {
    const float height = std::clamp<float>(C::BASE_SCENE_SIZE_X / aspect, C::MIN_SCENE_SIZE_Y, C::BASE_SCENE_SIZE_Y);
    return {.size = height / (2 * PIXELS_PER_UNIT)};
}

Vec2 FitWindow(const AspectTable& table, Vec2 size) {
    const float aspect = size.x / size.y;
    // Dropping the fraction keeps the result within the table, as less width makes it narrower and
    // less height wider. At the default limit of 2.0556, a window of 3000 by 1000 becomes 2055 by
    // 1000.
    if (aspect > table.front().Value()) return {std::trunc(table.front().Value() * size.y), size.y};
    if (aspect < table.back().Value()) return {size.x, std::trunc(size.x / table.back().Value())};
    return size;
}
