/*
 * Drains a guest's hearts while that is allowed, and sends it away once they run out. OnUpdate
 * moves the guest, drains, refreshes bubble and mood, and only then decides on a timeout. There
 * are two values: the general satisfaction, and a separate one that drains in its place while a
 * fill order is awaited. Patience() picks the one that counts at the moment.
 */
#include "world/customers/Customer.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/balance/BalanceManager.h"
#include "engine/base/Time.h"
#include "engine/scene/Object.h"
#include "level/BoosterManager.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleComponentHearts.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"

void Customer::OnUpdate() {
    ManageMovement();
    if (IsDestroyed() || !_satisfactionDropAllowed) return;
    if (!M::BoosterManager()->GetBoolValue(Parameter::satisfactionDropFrozen)) return;

    // Read before draining, so a lost heart is noticed a frame later: a drop from 3.01 to 2.99
    // takes Hearts() from 4 to 3, and the next frame finds the difference.
    const bool heartsChanged = Hearts() != _previousHearts;  // by an earlier frame
    Drain();
    ShowHearts(heartsChanged);
    if (satisfaction <= 0 || heartsChanged) _previousHearts = Hearts();

    const bool justPaid = paid && nextAction == CustomerAction::Leave;
    if (!_isAllowedToLeave || justPaid || (satisfaction > 0 && Patience() > 0)) return;
    // The event goes out before the order fails and the leaving starts, so listeners are called
    // with the order target still set.
    M::EM()->OnCustomerTimeout(orderTarget.Get(), this);
    FailOrder();
    PerformAction(CustomerAction::ForcedLeave);
}

void Customer::Drain() {
    const BalanceManager& balance = *M::BM();
    const std::string_view placeName = currentTarget ? std::string_view(currentTarget->object->name) : "";
    satisfactionDrop = balance.GetValue("satisfactionDropSpeed", placeName, satisfactionDropSpeed) * Time::Delta();
    // Only one value drains in a frame. While a fill order is awaited, satisfactionDrop is still
    // worked out but not subtracted.
    if (!WaitsForFillOrder()) return SetSatisfaction(satisfaction - satisfactionDrop);

    simpleServiceSatisfactionDrop = SimpleServiceDrop(balance.GetValue("simpleServiceDropSpeed", placeName));
    onSimpleServiceSatisfaction = std::clamp(Patience() - simpleServiceSatisfactionDrop, 0.f, MAX_SATISFACTION);
}

float Customer::SimpleServiceDrop(float usualSpeed) {
    return M::BoosterManager()->ManageValue(Parameter::simpleServiceDropSpeed, usualSpeed) * Time::Delta();
}

void Customer::ShowHearts(bool heartsChanged) {
    if (Bubble* bubble = GetBubble()) {
        const bool paying = nextAction == CustomerAction::Leave;
        if (const auto picture = paying && heartsChanged ? PaymentPicture() : nullptr)
            bubble->ReplaceItemSprite(picture, 0);
        bubble->UpdateMoodValue();
    }
    const CustomerMood now = GetMood();
    // The new mood is stored before the animation is replayed, because GroupPlayAnimation takes
    // the suffix from the stored one.
    if (std::exchange(mood, now) != now && actor) GroupPlayAnimation(actor->GetCurrentAnimationName(), false);
}

Asset<Sprite> Customer::PaymentPicture() const {
    const auto* pictures = M::UI()->PaymentSprites();
    // The first picture is for one heart, so three hearts take index 2. No hearts, or more than
    // there are pictures, give none.
    return pictures && Hearts() >= 1 && Hearts() <= std::ssize(*pictures) ? (*pictures)[Hearts() - 1] : nullptr;
}

bool Customer::HasFillOrder() const { return order && order->bubbleType == BubbleType::Fill; }
bool Customer::WaitsForFillOrder() const { return HasFillOrder() && nextAction == CustomerAction::Consume; }

// 2.1 counts as three hearts, and only exactly 0 counts as none.
int Customer::Hearts() const { return static_cast<int>(std::ceil(satisfaction)); }
float Customer::Patience() const { return WaitsForFillOrder() ? onSimpleServiceSatisfaction : satisfaction; }

CustomerMood Customer::GetMood() const {
    if (!order) return CustomerMood::Neutral;
    const BalanceManager& balance = *M::BM();
    // Unlike Patience(), this stays with the fill value in the later steps too, as long as the
    // guest has an order target.
    const float value = HasFillOrder() && orderTarget ? onSimpleServiceSatisfaction : satisfaction;
    if (value > balance.happyTreshold) return CustomerMood::Happy;
    // The thresholds are tested from high to low, and a value equal to one falls into the worse
    // mood.
    if (value > balance.neutralTreshold) return CustomerMood::Neutral;
    return value > balance.annoyedTreshold ? CustomerMood::Annoyed : CustomerMood::Angry;
}

void Customer::SetSatisfaction(float value) { satisfaction = std::clamp(value, 0.f, MAX_SATISFACTION); }
// From 2.3, AddHeart gives 3.3, RefillCurrentHeart 3 and AddHeartBeforeLast 4. From 4.5 all three
// end at 5.
void Customer::AddHeart() { SetSatisfaction(satisfaction + 1); }
void Customer::RefillCurrentHeart() { SetSatisfaction(std::ceil(satisfaction)); }
void Customer::AddHeartBeforeLast() { SetSatisfaction(std::ceil(satisfaction) + 1); }

bool Customer::CurrentHeartIsFull() const {
    // Works out how much of the begun heart is left: 2.3 gives 2.3 + 1 - 3 = 0.3, and a whole
    // number gives 1.
    return satisfaction + 1 - std::ceil(satisfaction) >= BubbleComponentHearts::heartMaxThreshold;
}
