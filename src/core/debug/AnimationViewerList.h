#pragma once

#include <vector>

#include "engine/scene/Object.h"

class AnimationViewerSlot;
class Button;
class ScrollView;
class Text;
namespace Root {
class Button;
}

// A row of the animation viewer. A click on an arrow turns a page, and holding it scrolls.
class AnimationViewerList : public Component {
public:
    void TurnPage(int direction);  // -1 shows what lies to the right

    std::vector<Ref<AnimationViewerSlot>> slots;

    Ref<Object> contentTransform;  // holds the slots, within a scroll view
    Ref<Button> closeButton;
    Ref<Root::Button> forwardButton, rewindButton;
    Ref<Text> actorName, skeletonName;
    float scrollVelocity = 100;  // pixels a second

    static void Describe(Class<AnimationViewerList>& table);

protected:
    void OnFrame() override;

private:
    static constexpr float LONGEST_CLICK = .25f;  // seconds

    ScrollView& View() const;

    float _clickTimer = 0;  // for how long an arrow has been held
    int _previousDirection = 0;
};
