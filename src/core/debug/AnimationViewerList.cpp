/*
 * Watches the two arrows each frame and tells a click from a hold by how long one was down. A
 * release within the limit turns a page; a longer hold drives the scroll view until the release
 * stops it.
 */
#include "core/debug/AnimationViewerList.h"

#include "core/debug/AnimationViewerSlot.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/ScrollView.h"
#include "ui/widgets/Button.h"

template class Registered<AnimationViewerList>;

void AnimationViewerList::Describe(Class<AnimationViewerList>& table) {
    table.Field<&AnimationViewerList::contentTransform>();
    table.Field<&AnimationViewerList::closeButton>();
    table.Field<&AnimationViewerList::forwardButton>();
    table.Field<&AnimationViewerList::rewindButton>();
    table.Field<&AnimationViewerList::actorName>();
    table.Field<&AnimationViewerList::skeletonName>();
    table.Field<&AnimationViewerList::scrollVelocity>();
}

void AnimationViewerList::TurnPage(int direction) {
    View().StopMoving();
    // With a viewport 600 wide, -1 shifts the content by -600, which brings in what lay to the
    // right.
    const Vec2 page{View().Viewport()->Size().x * direction, 0};
    contentTransform->SetAnchoredPosition(contentTransform->AnchoredPosition() + page);
}

void AnimationViewerList::OnFrame() {
    if (!forwardButton->IsDown() && !rewindButton->IsDown()) {
        // Only the first frame after a release finds the timer above 0; the reset below keeps
        // later frames from turning further pages.
        if (_clickTimer > 0) _clickTimer < LONGEST_CLICK ? TurnPage(_previousDirection) : View().StopMoving();
        _clickTimer = 0;
        return;
    }
    // Forward wins when both are down.
    _previousDirection = forwardButton->IsDown() ? -1 : 1;
    _clickTimer += Time::RealDelta();
    if (_clickTimer >= LONGEST_CLICK) View().velocity = {_previousDirection * scrollVelocity, 0};
}

ScrollView& AnimationViewerList::View() const { return Needed(contentTransform->FindAbove<ScrollView>()); }
