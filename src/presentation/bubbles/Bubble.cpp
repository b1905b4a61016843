/*
 * Opens, animates and closes a bubble that its canvas keeps for reuse. `InitBubble` comes once and
 * fixes type and tip; after it each `Activate` starts an opening, and `Remove`, or `Hide` at the
 * end of its fade, ends it. `_opening` tells that the bubble is in use, and `_isHiding` that it is
 * on its way out. In between, `OnFrame` lets the body glide to the place that the canvas sets
 * through `SetPositions`, and sets the tip anew as it moves.
 */
#include "presentation/bubbles/Bubble.h"

#include "engine/base/Enum.h"
#include "engine/base/Strings.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleComponent.h"
#include "presentation/bubbles/BubbleSpeaker.h"

template class Registered<Bubble>;

namespace {

constexpr Vec2 SMALLEST_SCALE{.6f, .3f};  // from which it appears, and to which it vanishes
constexpr float ARRIVED = .01f;

template <class E>
E ByNameOrNumber(std::string_view text, E fallback) {
    for (const EnumEntry& entry : EnumEntries<E>())
        if (entry.name == text || entry.value == ParseInt(text)) return static_cast<E>(entry.value);
    return fallback;
}

}  // namespace

void Bubble::Describe(Class<Bubble>& table) {
    table.Base<InputView>();
    table.Field<&Bubble::iconsScale>();
    table.Field<&Bubble::leastIconSize>();
    table.Field<&Bubble::textRectWidth>();
    table.Field<&Bubble::globalMargin>();
    table.Field<&Bubble::textMargin>();
    table.Field<&Bubble::tipMinMarginX>();
    table.Field<&Bubble::showTime>();
    table.Field<&Bubble::alignTime>();
    table.Field<&Bubble::maxNextOrderMarkers>();
    table.Field<&Bubble::alphaOfLastNextOrderMarker>();
    table.Field<&Bubble::backgroundsRT>();
    table.Field<&Bubble::contentRT>();
    table.Field<&Bubble::rectangularI>();
    table.Field<&Bubble::rectangularMaskRT>();
    table.Field<&Bubble::textT>();
    table.Field<&Bubble::itemsRT>();
    table.Field<&Bubble::tutorialArrowRT>();
    table.Field<&Bubble::iconPrefab>();
    table.Field<&Bubble::nextOrderMarkerPrefab>();
    table.Field<&Bubble::componentPrefabs>();
    table.Field<&Bubble::tipPrefabs>();
}

BubbleType Bubble::GetBubbleTypeFromString(std::string_view text, BubbleType defaultType) {
    return ByNameOrNumber(text, defaultType);
}

TipType Bubble::GetTipTypeFromString(std::string_view text, TipType defaultType) {
    return ByNameOrNumber(text, defaultType);
}

BubbleCanvas& Bubble::GetCanvas() const { return Needed(object->FindAbove<BubbleCanvas>()); }

void Bubble::InitBubble(BubbleType type, TipType tipType) {
    _type = type;
    // Kept as asked for, even if a Thought gets the Mind tip, so that the canvas finds the bubble
    // again under the same pair.
    _tipType = tipType;
    _group = object->Get<FadeGroup>();
    // A thought is a cloud, which has no straight edge for a tip to stand on.
    _tip = tipPrefabs.at(type == BubbleType::Thought ? TipType::Mind : tipType)->Copy(object);
    _tipMask = _tip->Child("Mask");
    bubbleComponent = CopyOf(*componentPrefabs.at(type), contentRT);
    bubbleComponent->SetBubble(this);
}

Ref<Bubble> Bubble::Activate(BubbleSpeaker* speaker, BubbleContent content, BubbleOptions options) {
    // Until this is set `ShowBubble` does nothing. References to the bubble end with the opening,
    // so one kept from an earlier use stays empty when the object is reused.
    _opening.emplace();
    object->SetActive(true);
    object->SetAsLastSibling();
    const bool hasContent = !std::holds_alternative<std::monostate>(content);
    SetFlips(hasContent && options.flipH, hasContent && options.flipV);
    SetContent(std::move(content));
    SetSpeaker(speaker);
    bubbleComponent->OnOpen();
    UpdateByType();

    // One closed by `Remove` may still be opaque, and the fade has to start from nothing.
    _group->alpha = 0;
    ShowBubble();
    if (options.onOpened) StartRoutine(WaitForAnimationFinish(std::move(options.onOpened)));
    return {this, *_opening};
}

void Bubble::ShowBubble() {
    if (!IsShown()) return;
    Tweens::Stop(object);
    FadeTo(1);
    AnimateSize(SMALLEST_SCALE, {1, 1}, showTime, Ease::InBack, Ease::OutBack);
}

void Bubble::Hide() {
    if (!IsShown()) return;
    // Aligned while it still counts as shown, so that the others do not move into its room yet;
    // `Remove` aligns them again.
    GetCanvas().AlignBubbles();
    _isHiding = true;
    Tweens::Stop(object);
    FadeTo(0, [this] { Remove(); });
    // Both ends are fractions, so the flip is taken out: a mirrored bubble at full size has scale
    // -1, and -1 times -1 is 1.
    AnimateSize(object->Scale() * _flip, SMALLEST_SCALE, showTime, Ease::OutBack, Ease::InBack);
}

void Bubble::Remove() {
    Deactivate();
    GetCanvas().AlignBubbles();
}

void Bubble::Deactivate() {
    if (!IsActive()) return;
    Tweens::Stop(object);
    // Ended before the event is raised, so a listener that closes the bubble once more finds it
    // inactive and returns.
    _opening.reset();
    _isHiding = false;
    _speaker = nullptr;
    OnDeactivate.Raise();
    object->SetActive(false);
    ReturnToPreviousView();
}

void Bubble::GrowFrom(Vec2 oldSize, float seconds) {
    Tweens::Stop(object);
    _isHiding = false;
    _group->alpha = 1;
    const Vec2 size = GetSize();
    // A body that went from 100 to 200 wide starts at .5, so it looks its old size and grows from
    // there.
    AnimateSize({oldSize.x / size.x, oldSize.y / size.y}, {1, 1}, seconds, Ease::Linear, Ease::Linear);
    GetCanvas().AlignBubbles();
}

void Bubble::SetPositions(Vec2 target, Vec2 anchor) {
    _target = target;
    _anchor = anchor;
    UpdateTipPosition();
}

void Bubble::JumpToTarget() {
    object->SetAnchoredPosition(_target);
    UpdateTipPosition();
}

Vec2 Bubble::FindAnchor() const {
    if (!_speaker || !CanMoveWithBubbleSpeaker()) return _anchor;
    return GetCanvas().GetLocalPointByWorldPoint(_speaker->BubblePoint());
}

void Bubble::OnFrame() {
    if (!IsShown()) return;
    if (const Vec2 position = object->AnchoredPosition(); (position - _target).Length() > ARRIVED) {
        object->SetAnchoredPosition(Tweens::DampedStep({position, 0}, {_target, 0}, alignTime).XY());
        UpdateTipPosition();
    }
    // `LayOutText` noted the font and size it measured with; once either differs, the body may no
    // longer fit the text. A hidden text is not checked.
    if (textT->IsActiveAndEnabled() && !textT->GetText().empty() &&
        (_measuredFont.first != textT->font.get() || _measuredFont.second != textT->size)) {
        UpdateByType();
        GetCanvas().AlignBubbles(true);
    }
}

void Bubble::SetFlips(bool horizontal, bool vertical) {
    _flip = {horizontal ? -1.f : 1.f, vertical ? -1.f : 1.f};
    contentRT->SetScale(_flip);
}

// Both ends are fractions of the full size.
void Bubble::AnimateSize(Vec2 from, Vec2 to, float seconds, Ease widthEase, Ease heightEase) {
    object->SetScale(from * _flip);
    for (const int axis : {0, 1}) {
        // Each axis has a tween and an ease of its own, so a step rewrites its axis alone and
        // keeps what the other tween has set.
        const auto stretch = [this, axis](float factor) {
            Vec2 scale = object->Scale();
            scale[axis] = factor * _flip[axis];
            object->SetScale(scale);
        };
        Tweens::Value(object, from[axis], to[axis], stretch,
                      {.seconds = seconds, .ease = axis == 0 ? widthEase : heightEase, .realTime = true});
    }
}

void Bubble::FadeTo(float alpha, std::function<void()> onEnd) {
    Tweens::Fade(object, alpha,
                 {.seconds = showTime, .ease = Ease::Linear, .realTime = true, .onEnd = std::move(onEnd)});
}

Routine Bubble::WaitForAnimationFinish(std::function<void()> callback) {
    // By default .35 for appearing and 1 for the glide, in real time, so the wait also ends while
    // the game stands still.
    co_await RealSeconds(showTime + alignTime);
    callback();
}
