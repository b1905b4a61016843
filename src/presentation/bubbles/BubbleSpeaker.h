#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "presentation/bubbles/BubbleTypes.h"

class Bubble;

// Someone or something that a bubble points at: at its child "BubblePoint", or without one at the object itself.
class BubbleSpeaker : public Component {
public:
    void Init();  // finds the bubble point; asking for it does so too

    // On the level's canvas, in place of the current one. Answers none where there is no canvas.
    Ref<Bubble> ShowBubble(BubbleContent content, BubbleType type, TipType tipType = TipType::Simple,
                           BubbleOptions options = {});
    void HideCurrentBubble();  // fades it out, if there is one

    // In the world. A customer at an order target talks from that target's point, if it has one.
    virtual Vec3 BubblePoint();
    void UpdateBubblePosition();  // the bubble follows, if the point has moved

    Ref<Bubble> bubble;  // the current one; none once it has closed
    Ref<Object> bubblePointTransform;
    Ref<Object> defaultBubblePointTransform;  // what `Init` found

    TipPlace tipPlace = TipPlace::Down;  // of an order target: also for the customers at it
    std::string bubblePointName = "BubblePoint";

    BubbleSpeaker* SeatSpeaker() const;  // that of the order target of this object's customer; may be none

    static void Describe(Class<BubbleSpeaker>& table);

protected:
    void OnCreated() override { Init(); }
    void OnFrame() override;
    void OnDestroyed() override;

private:
    Vec3 OwnPoint();

    Vec2 _previousPoint;  // on the canvas, so that a move of the camera counts too
    bool _initialized = false;
    bool _warnedOfSeat = false;
};
