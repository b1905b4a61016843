#include "core/debug/AnimationViewerList.h"

#include "core/debug/AnimationViewerSlot.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/ScrollView.h"
#include "ui/widgets/Button.h"

template class Registered<AnimationViewerList>;

void AnimationViewerList::Describe(Class<AnimationViewerList>& table) {
    table.Field("contentTransform", &AnimationViewerList::contentTransform);
    table.Field("closeButton", &AnimationViewerList::closeButton);
    table.Field("forwardButton", &AnimationViewerList::forwardButton);
    table.Field("rewindButton", &AnimationViewerList::rewindButton);
    table.Field("actorName", &AnimationViewerList::actorName);
    table.Field("skeletonName", &AnimationViewerList::skeletonName);
    table.Field("scrollVelocity", &AnimationViewerList::scrollVelocity);
}

void AnimationViewerList::TurnPage(int direction) {
    View().StopMoving();
    const Vec2 page{View().Viewport()->Size().x * direction, 0};
    contentTransform->SetAnchoredPosition(contentTransform->AnchoredPosition() + page);
}

void AnimationViewerList::OnFrame() {
    if (!forwardButton->IsDown() && !rewindButton->IsDown()) {
        if (_clickTimer > 0) _clickTimer < LONGEST_CLICK ? TurnPage(_previousDirection) : View().StopMoving();
        _clickTimer = 0;
        return;
    }
    _previousDirection = forwardButton->IsDown() ? -1 : 1;
    _clickTimer += Time::RealDelta();
    if (_clickTimer >= LONGEST_CLICK) View().velocity = {_previousDirection * scrollVelocity, 0};
}

ScrollView& AnimationViewerList::View() const { return *contentTransform->FindAbove<ScrollView>(); }
