/*
 * Turns the mood value into a centred row of hearts, one for each point that is at least begun. A
 * refresh sizes the body and then takes the same path as a change of mood; the overhang and the
 * alignment follow only when the number of hearts changes.
 */
#include "presentation/bubbles/BubbleComponentHearts.h"

#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleHeartContainer.h"

template class Registered<BubbleComponentHearts>;

void BubbleComponentHearts::Describe(Class<BubbleComponentHearts>& table) {
    table.Field<&BubbleComponentHearts::heartContainers>();
    table.Field<&BubbleComponentHearts::heartSpacing>();
    table.Field<&BubbleComponentHearts::heartsOverlapping>();
    table.Field<&BubbleComponentHearts::extraMargin>();
}

void BubbleComponentHearts::OnOpen() {
    for (const Ref<BubbleHeartContainer>& container : heartContainers) Tweens::Stop(container->object);
}

void BubbleComponentHearts::ComponentSpecificUpdate() {
    bubble->SetDefaultSize(extraMargin);
    OnMoodChanged();
}

void BubbleComponentHearts::OnMoodChanged() {
    if (heartContainers.empty()) return;
    const int count = HeartCount();
    for (int i = 0; i < std::ssize(heartContainers); ++i) {
        // A mood of 2.4 hands out 2.4, 1.4, .4 and -.6: two full hearts, a partly filled one and a
        // hidden one.
        heartContainers[i]->Show(bubble->GetMoodValue() - i);
        // Three hearts at a spacing of 28 stand at -28, 0 and 28.
        heartContainers[i]->object->SetAnchoredPosition({(i - (count - 1) / 2.f) * heartSpacing, 0});
    }
    // The count starts at -1, which no real count equals, so the first call always goes on to the
    // overhang.
    if (std::exchange(_shownCount, count) == count) return;
    bubble->SetOverhang({(count - 1) * heartSpacing + heartContainers[0]->object->Size().x, heartsOverlapping});
    bubble->GetCanvas().AlignBubbles(true);
}

void BubbleComponentHearts::AnimateComponent() {
    if (HeartCount() > 0) Tweens::PunchScale(heartContainers[HeartCount() - 1]->object, {1.5f, 1.5f});
}

int BubbleComponentHearts::HeartCount() const {
    // Rounded up, so a heart counts until it is quite empty, and limited to the containers there
    // are.
    return std::clamp<int>(std::ceil(bubble->GetMoodValue()), 0, heartContainers.size());
}
