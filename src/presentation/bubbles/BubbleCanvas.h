#pragma once

#include "engine/scene/Object.h"
#include "presentation/bubbles/BubbleTypes.h"

class Bubble;
class BubbleSpeaker;

// Opens bubbles, reuses the closed ones, and keeps the open ones on the screen and clear of each other.
// Keep what it answers as a `Ref<Bubble>`: that reads as nothing once the bubble has closed, whoever uses it next.
class BubbleCanvas : public Component {
public:
    // In place of the speaker's current bubble. Without a speaker it points at the middle of the world.
    Ref<Bubble> ShowBubble(BubbleSpeaker* speaker, BubbleContent content, BubbleType type,
                           TipType tipType = TipType::Simple, BubbleOptions options = {});

    // A line of a scene, which the player's next press closes.
    Ref<Bubble> ShowStoryBubble(BubbleSpeaker* speaker, BubbleContent content, BubbleType type, TipType tipType,
                                bool flipH, bool flipV);
    bool HasOpenStoryBubble() const;  // one that is fading out does not count

    Ref<Bubble> ShowTutorialBubble(BubbleSpeaker* speaker, BubbleContent content, BubbleType type,
                                   std::function<void()> onAnimationFinish = {});
    Ref<Bubble> ShowTutorialQuestion(BubbleContent content, std::function<void()> yes, std::function<void()> no,
                                     BubbleSpeaker* speaker, BubbleType type);
    void TutorialYes();  // only the first answer counts
    void TutorialNo();

    void AlignBubbles(bool onLateUpdate = false);  // late: once, after this frame's changes
    void HideAllBubbles();                         // at once
    void ShowAllBubbles();                         // the open ones appear once more
    void DestroyAllBubbles();

    Vec2 GetLocalPointByWorldPoint(Vec3 world) const;

    std::vector<Ref<Bubble>> bubbles;  // open and closed, in order of creation

    Ref<Object> keptClear;  // nothing right below it is covered by a bubble; may be none
    Ref<Object> explained;  // nor are the things in the place that lie there; may be none

    Ref<Bubble> bubblePrefab;
    Margins margins;  // what bubbles keep clear at the edges of the screen

    static void Describe(Class<BubbleCanvas>& table);

protected:
    void OnAfterFrame() override;

private:
    struct Answers {
        std::function<void()> yes, no;
    };

    Rect FreeArea() const;
    std::vector<Rect> Obstacles() const;
    Rect AreaOf(const Object& widget) const;
    Rect AreaOf(const Rect& inWorld) const;
    Bubble& TakeBubbleFromPool(BubbleType type, TipType tipType, bool tryTakeFromPool);

    std::vector<Ref<Bubble>> _storyBubbles;
    Answers _answers;
    Rect _area;                    // that was free at the last frame
    std::vector<Rect> _obstacles;  // that stood in it
    bool _mustAlign = false;
};
