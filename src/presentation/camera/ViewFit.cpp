#include "presentation/camera/ViewFit.h"

#include "core/C.Constants.h"
#include "engine/data/Class.h"

void AspectRatioSettings::Describe(Class<AspectRatioSettings>& table) {
    table.Field("aspectX", &AspectRatioSettings::aspectX);
    table.Field("aspectY", &AspectRatioSettings::aspectY);
    table.Field("cameraSize", &AspectRatioSettings::cameraSize);
    table.Field("cameraPosition", &AspectRatioSettings::cameraPosition);
    table.Field("objectivesUIOffset", &AspectRatioSettings::objectivesUIOffset);
    table.Field("boosterUIOffset", &AspectRatioSettings::boosterUIOffset);
    table.Field("minBonusLabelCanvasOffset", &AspectRatioSettings::minBonusLabelCanvasOffset);
    table.Field("additionalHudWidth", &AspectRatioSettings::additionalHudWidth);
}

namespace {

// The view gives way by half of what the HUD has grown, so that the HUD covers all that is seen in addition.
ViewFit BehindGrownHud(ViewFit fit, Vec2 sparePixels) {
    fit.hudGrowth = {std::ceil(sparePixels.x), std::ceil(sparePixels.y)};
    fit.position -= fit.hudGrowth / (2 * PIXELS_PER_UNIT);
    return fit;
}

ViewFit FitBeyondWidest(const AspectRatioSettings& widest, float aspect, float height) {
    const ViewFit fit{.size = widest.cameraSize, .position = widest.cameraPosition, .entry = 0};
    return BehindGrownHud(fit, {height * aspect - height * widest.Value(), 0});
}

ViewFit FitBeyondNarrowest(const AspectRatioSettings& narrowest, float aspect, float width) {
    const ViewFit fit{.size = narrowest.cameraSize * narrowest.Value() / aspect, .position = narrowest.cameraPosition};
    return BehindGrownHud(fit, {0, width / aspect - width / narrowest.Value()});
}

}  // namespace

ViewFit FitView(const AspectTable& table, float aspect, const FitRules& rules) {
    if (rules.shiftsSideways && aspect >= table.front().Value())
        return FitBeyondWidest(table.front(), aspect, rules.referenceSize.y);
    if (aspect < table.back().Value()) return FitBeyondNarrowest(table.back(), aspect, rules.referenceSize.x);

    const auto lower = std::ranges::find_if(table, [&](const auto& shape) { return shape.Value() <= aspect; });
    const auto upper = lower == table.begin() ? lower : lower - 1;
    const float t = InverseLerp(lower->Value(), upper->Value(), aspect);
    ViewFit fit{.size = Lerp(lower->cameraSize, upper->cameraSize, t),
                .position = Lerp(lower->cameraPosition, upper->cameraPosition, t),
                .entry = lower - table.begin()};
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
    if (aspect > table.front().Value()) return {std::trunc(table.front().Value() * size.y), size.y};
    if (aspect < table.back().Value()) return {size.x, std::trunc(size.x / table.back().Value())};
    return size;
}
