/*
 * Gathers guests who are ready to order and sends them all on together. Registration only fills
 * the waiting list; the frame update then drops guests who no longer want to order, raises the
 * call for the first one left and drains the shared patience. An operative's finished action and
 * an empty patience both end in the same hand-over, which resets the terminal for the next group.
 */
#include "world/stations/OrderTerminal.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/balance/BalanceManager.h"
#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"
#include "world/places/OrderTarget.h"

template class Registered<OrderTerminal>;

void OrderTerminal::RegisterOrderTarget(OrderTarget* orderTarget) { _pending.push_back(orderTarget->customer); }

void OrderTerminal::ResetTerminal() {
    SetActive(false);
    _pending.clear();
    _satisfaction = FULL_PATIENCE;
    if (_bubble) _bubble->Hide();
}

void OrderTerminal::OnFrame() {
    if ((!_isActive && _pending.empty()) || !M::LM()->IsMainGameplayCurrent()) return;
    // Guests who are gone or have moved on leave the list first, so the call also ends when the
    // last of them goes without ordering.
    std::erase_if(_pending, [](const Customer* guest) { return !guest || guest->nextAction != CustomerAction::Order; });
    if (_pending.empty()) return ResetTerminal();
    if (!_isActive) Activate();
    if (_satisfaction <= 0) return SendGuestsOn(CustomerAction::ForcedLeave);

    // With a drop speed of 0.5 a second, the full patience of 5 lasts ten seconds.
    _satisfaction -= M::BM()->GetValue("simpleServiceDropSpeed", *object) * Time::Delta();
    if (_bubble) _bubble->UpdateMoodValue(_satisfaction);
}

void OrderTerminal::Activate() {
    SetActive(true);
    if (auto* const speaker = object->Get<BubbleSpeaker>())
        _bubble = speaker->ShowBubble(M::UI()->ExclamationMark(), BubbleType::Fill, TipType::Jagged);
    M::EM()->OnOrderTerminalCalled(this);
}

void OrderTerminal::SetActive(bool active) {
    _isActive = active;
    if (auto* const animator = object->Get<Animator>()) animator->SetFlag("ringing", active);
}

void OrderTerminal::OnActionEnd(Operative*) { SendGuestsOn(CustomerAction::Order); }

void OrderTerminal::SendGuestsOn(CustomerAction action) {
    // The list is emptied before the first guest acts, so nothing that an action does to it can
    // disturb this loop.
    for (Customer* guest : std::exchange(_pending, {}))
        if (guest && guest->nextAction == CustomerAction::Order) guest->PerformAction(action);
    ResetTerminal();
}
