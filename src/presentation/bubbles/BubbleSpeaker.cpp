/*
 * Ties a bubble to the point it talks from. Showing one goes through the canvas of the UI; after
 * that each frame converts the point to the canvas's space, and a change moves the anchor and asks
 * for one late alignment. A customer with an order target borrows the point of the speaker there.
 */
#include "presentation/bubbles/BubbleSpeaker.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"
#include "world/places/OrderTarget.h"

template class Registered<BubbleSpeaker>;

void BubbleSpeaker::Describe(Class<BubbleSpeaker>& table) {
    table.Field<&BubbleSpeaker::tipPlace>();
    table.Field<&BubbleSpeaker::bubblePointName>();
}

void BubbleSpeaker::Init() {
    // Set even when no such child exists, so OwnPoint does not search again at every call.
    _initialized = true;
    if (Object* point = object->Child(bubblePointName)) bubblePointTransform = defaultBubblePointTransform = point;
}

Ref<Bubble> BubbleSpeaker::ShowBubble(BubbleContent content, BubbleType type, TipType tipType, BubbleOptions options) {
    const UIManager* const ui = M::UI();
    // Without a UI or a canvas there is no bubble, so callers must be ready for an empty answer.
    if (!ui || !ui->bubbleCanvas) return nullptr;
    return ui->bubbleCanvas->ShowBubble(this, std::move(content), type, tipType, std::move(options));
}

void BubbleSpeaker::HideCurrentBubble() {
    if (bubble) bubble->Hide();
}

Vec3 BubbleSpeaker::BubblePoint() {
    BubbleSpeaker* const seat = SeatSpeaker();
    // Warns once per speaker, as this runs every frame while a bubble is open; the speaker's own
    // point is used instead.
    if (seat && !seat->bubblePointTransform && !std::exchange(_warnedOfSeat, true))
        DebugManager::LogWarning("BubbleSpeaker " + object->name + " has no Bubble Point");
    return (seat && seat->bubblePointTransform ? seat : this)->OwnPoint();
}

void BubbleSpeaker::UpdateBubblePosition() {
    if (!bubble) return;
    BubbleCanvas& canvas = bubble->GetCanvas();
    const Vec2 point = canvas.GetLocalPointByWorldPoint(BubblePoint());
    // Compared in the canvas's space, where the bubble is placed, so an unchanged point costs no
    // new alignment.
    if (std::exchange(_previousPoint, point) == point) return;
    bubble->SetAnchor(point);
    canvas.AlignBubbles(true);
}

BubbleSpeaker* BubbleSpeaker::SeatSpeaker() const {
    const Customer* const customer = object->Get<Customer>();
    return customer && customer->orderTarget ? customer->orderTarget->object->Get<BubbleSpeaker>() : nullptr;
}

void BubbleSpeaker::OnFrame() { UpdateBubblePosition(); }

void BubbleSpeaker::OnDestroyed() { HideCurrentBubble(); }

Vec3 BubbleSpeaker::OwnPoint() {
    // The point may be asked for before anybody has called Init. If none is found, the object's
    // own position serves.
    if (!_initialized) Init();
    return (bubblePointTransform ? bubblePointTransform.Get() : object)->Position();
}
