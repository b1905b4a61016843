#pragma once

#include <map>
#include <optional>

#include "engine/base/Event.h"
#include "engine/tweens/Ease.h"
#include "presentation/bubbles/BubbleTypes.h"
#include "ui/InputView.h"

class BubbleCanvas;
class BubbleComponent;
class BubbleSpeaker;
class FadeGroup;
class Font;
class Image;
class Text;

// One bubble of a `BubbleCanvas`: a body with a text or pictures, and a tip that points at its speaker. Its origin is
// the point of the tip. Its type chooses the `BubbleComponent` that dresses it; type and tip stay for the object's
// life. Bubble.cpp opens and closes it, Bubble.Content.cpp fills it, Bubble.Geometry.cpp measures it.
class Bubble : public InputView {
public:
    static constexpr float FULL_MOOD = 5;  // hearts

    // By name or number, as worksheets give them.
    static BubbleType GetBubbleTypeFromString(std::string_view text, BubbleType defaultType);
    static TipType GetTipTypeFromString(std::string_view text, TipType defaultType);

    void Hide();          // fades and shrinks, then is removed
    void Remove();        // closes at once, and the others take its room
    void HideBubble() {}  // leaves it standing until the speaker's next bubble
    bool IsActive() const { return _opening.has_value(); }
    bool IsHiding() const { return _isHiding; }
    bool IsShown() const { return IsActive() && !_isHiding; }

    void UpdateMoodValue();  // from the speaker's customer
    void UpdateMoodValue(float hearts);
    float GetMoodValue() const { return _mood; }
    void AnimateLastHeart();

    void SetText(std::string text);
    void SetSprites(BubbleSprites sprites);  // in rows of two; none leaves what is there
    void ReplaceItemSprite(std::shared_ptr<Sprite> sprite, int index);
    const BubbleSprites& GetSprites() const { return _sprites; }

    BubbleSpeaker* GetCharacter() const { return _speaker; }
    BubbleType GetBubbleType() const { return _type; }
    TipType GetTipType() const { return _tipType; }
    BubbleCanvas& GetCanvas() const;

    Ref<BubbleComponent> bubbleComponent;
    Event<> OnDeactivate;

    // For the canvas and the speaker.
    void InitBubble(BubbleType type, TipType tipType);  // once
    Ref<Bubble> Activate(BubbleSpeaker* speaker, BubbleContent content, BubbleOptions options);
    void ShowBubble();  // the animation with which it appears
    void Deactivate();
    void SetPositions(Vec2 target, Vec2 anchor);  // where it glides to, and what its tip points at
    void SetAnchor(Vec2 anchor) { _anchor = anchor; }
    void JumpToTarget();
    Vec2 FindAnchor() const;  // its speaker's point, on the canvas
    Rect Extent() const;      // what it covers at rest, from its origin
    bool CanMoveWithBubbleSpeaker() const { return _type != BubbleType::Compound; }

    // For its component.
    void SetDefaultSize(Vec2 extraMargin = {});  // shows its pictures, or else its text, and fits the body to them
    void SetBodySize(Vec2 size);
    void SetOverhang(Vec2 size);  // of something that stands on the middle of the body's upper edge
    void UpdateMasksSize();       // shows the fill, up to the mood
    void SetFillColor(Color color);
    void GrowFrom(Vec2 oldSize, float seconds);  // also brings back one that is fading out
    Vec2 GetSize() const { return Extent().Size(); }
    Vec2 IconSize(const Sprite* sprite) const;
    void HideTip();

    float iconsScale = .75f;
    float leastIconSize = 72;   // of an icon's longer side
    float textRectWidth = 460;  // a longer text wraps
    Vec2 globalMargin{28, 28};  // around the content, both sides together
    Vec2 textMargin{14, 6};     // more of it around a text
    float tipMinMarginX = 20;   // the tip stays this far from the body's corners
    float showTime = .35f;      // real seconds to appear and to vanish
    float alignTime = 1;        // seconds for a glide
    int maxNextOrderMarkers = 3;
    float alphaOfLastNextOrderMarker = .5f;

    Ref<Object> backgroundsRT;  // the body with all that is on it
    Ref<Object> contentRT;      // within it, what must read the right way round however the bubble is flipped
    Ref<Image> rectangularI;
    Ref<Object> rectangularMaskRT;
    Ref<Text> textT;
    Ref<Object> itemsRT;
    Ref<Object> tutorialArrowRT;
    Ref<Image> iconPrefab, nextOrderMarkerPrefab;
    std::map<BubbleType, Ref<BubbleComponent>> componentPrefabs;
    std::map<TipType, Ref<Object>> tipPrefabs;

    static void Describe(Class<Bubble>& table);

protected:
    void OnFrame() override;

private:
    bool ShowsMood() const { return _type == BubbleType::Hearts || _type == BubbleType::Fill; }
    void UpdateByType();
    void SetContent(BubbleContent content);
    void SetSpeaker(BubbleSpeaker* speaker);
    void SetFlips(bool horizontal, bool vertical);
    void AnimateSize(Vec2 from, Vec2 to, float seconds, Ease widthEase, Ease heightEase);
    void FadeTo(float alpha, std::function<void()> onEnd = {});
    Routine WaitForAnimationFinish(std::function<void()> callback);

    Vec2 LayOutIcons();
    Vec2 LayOutText();
    int CountNextOrders() const;
    void ShowNextOrderMarkers(int count);

    void UpdateTipPlace();
    void UpdateTipPosition();
    void UpdateColliderSize();
    Rect Covered() const;  // the extent before any flip

    std::optional<Tracked> _opening;  // what the references that were handed out last as long as
    bool _isHiding = false;
    BubbleType _type = BubbleType::Simple;
    TipType _tipType = TipType::Simple;
    TipPlace _tipPlace = TipPlace::Down;
    Ref<BubbleSpeaker> _speaker;
    BubbleSprites _sprites;
    float _mood = 0;
    Vec2 _flip{1, 1};
    Vec2 _overhang;
    std::pair<const Font*, float> _measuredFont;  // and its size
    Vec2 _target, _anchor;
    Ref<FadeGroup> _group;
    Ref<Object> _tip;
    Ref<Object> _tipMask;  // a tip of circles has none
    std::vector<Ref<Image>> _icons, _nextOrderMarkers;
};
