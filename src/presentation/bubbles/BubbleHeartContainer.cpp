/*
 * Shows how much of one heart is left, by hiding it, filling it or shaking its background.
 */
#include "presentation/bubbles/BubbleHeartContainer.h"

#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Image.h"
#include "presentation/bubbles/BubbleComponentHearts.h"

template class Registered<BubbleHeartContainer>;

void BubbleHeartContainer::Describe(Class<BubbleHeartContainer>& table) {
    table.Field<&BubbleHeartContainer::background>();
    table.Field<&BubbleHeartContainer::heart>();
    table.Field<&BubbleHeartContainer::heartShakeDistance>();
    table.Field<&BubbleHeartContainer::heartShakeFrequency>();
}

void BubbleHeartContainer::Show(float part) {
    object->SetActive(part > 0);
    // Full from .7 upwards: .35 fills half, and .9 is cut to 1.
    heart->fillAmount = Clamp01(part / BubbleComponentHearts::heartMaxThreshold);

    const bool trembles = part > 0 && part <= BubbleComponentHearts::heartMinThreshold;
    // Only a change starts or stops the shaking. Show runs at every change of mood and would
    // otherwise restart the loop each time.
    if (trembles == std::exchange(_trembles, trembles)) return;
    if (!trembles) return Tweens::Stop(background);
    Tweens::Shake(background, {heartShakeDistance, heartShakeDistance}, heartShakeFrequency,
                  {.seconds = .5f, .repeat = Repeat::Loop, .realTime = true});
}
