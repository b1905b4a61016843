#include <map>

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/queries/Queries.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/pointer/Pointer.h"
#include "input/ButtonBlocker.h"
#include "input/ClickCallback.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "input/cursor/ControllerCursor.h"
#include "level/Critter.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/hints/HintManager.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/UIManager.h"
#include "world/actors/ClickableActor.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTargetSimple.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/ServicePoint.h"

namespace {

// What a station gains over the others under a tap, beside at most `INPUT_RADIUS` for being near.
constexpr float ORDERED_PRIORITY_FACTOR = 1, HINT_PRIORITY_FACTOR = 1, TOP_PRIORITY_FACTOR = 100;

using ClickPriorities = std::map<const OperativeTarget*, HintScore>;

// The stations that the open orders need next, up to the first item for which none is known.
ClickPriorities PrepareHintPriorities() {
    ClickPriorities priorities;
    if (!M::HM()->Initialized()) return priorities;
    for (const Order* order : M::OM()->GetActiveOrders()) {
        for (Item* item : order->itemsLeft) {
            if (!item) continue;
            HintScore step;
            const OperativeTarget* const station = M::HM()->GetOperativeTarget(*order, item, step);
            if (!station) return priorities;
            priorities[station].topPriority |= step.topPriority;
            priorities[station].priority += step.priority;
        }
    }
    return priorities;
}

float BonusOf(const ClickPriorities& priorities, const OperativeTarget* station) {
    const auto found = priorities.find(station);
    if (found == priorities.end()) return 0;
    const HintScore& need = found->second;
    return ORDERED_PRIORITY_FACTOR + need.priority * HINT_PRIORITY_FACTOR +
           (need.topPriority ? TOP_PRIORITY_FACTOR : 0);
}

OperativeTarget* StationBehind(const BubbleSpeaker& speaker) {
    const Customer* const customer = speaker.object->Get<Customer>();
    return (customer && customer->orderTarget ? customer->orderTarget->object : speaker.object)->Get<OperativeTarget>();
}

void TapStation(OperativeTarget& station, int playerIndex) {
    auto* const cooker = station.object->Get<ItemCooker>();
    if (!cooker || cooker->AcceptTap()) station.OnBubbleCicked(playerIndex);
}

// Answers whether the level has taken the press.
bool PressInLevel(Object& target, int playerIndex) {
    const Bubble* const bubble = target.Get<Bubble>();
    const BubbleSpeaker* const speaker = bubble ? bubble->GetCharacter() : nullptr;
    ClickableActor* const actor = (speaker ? *speaker->object : target).Get<ClickableActor>();
    if (OperativeTarget* station = speaker ? StationBehind(*speaker) : nullptr) station->OnBubbleCicked(playerIndex);
    if (!M::IN()->controlAllowed) return false;

    if (auto* station = target.Get<OperativeTarget>()) {
        TapStation(*station, playerIndex);
    } else if (target.Get<Critter>()) {
        M::LM()->MainGameplay()->OnCritterClicked();
    } else if (actor) {
        actor->OnClick();
    } else {
        return false;
    }
    return true;
}

// Nothing while two play: each has keys or a controller for that.
std::vector<Collider*> UnderPointer() {
    if (M::MM()->gameplayType == GameplayType::Multiplayer) return {};
    return Queries::InCircle(InputManager::MousePosition(), PlayerController::INPUT_RADIUS,
                             LayerMask().Without(Layer::Accessors));
}

void ClickOnCallback(ClickCallback& callback, ActionButtonEventType event) {
    const ButtonBlocker& blocker = *M::UI()->buttonBlocker;
    if (!blocker.object->IsActiveInHierarchy() || blocker.GetCallbackByCaller(&callback)) {
        callback.Click(event, Pointer::Position());
    } else if (event == ActionButtonEventType::ButtonDown) {
        blocker.GetBlockerButton()->Press();
    }
}

}  // namespace

void PlayerController::CallMouseEvent(Object& target, ActionButtonEventType event, int playerIndex) {
    const Ref<ClickCallback> callback = target.Get<ClickCallback>();
    if (event == ActionButtonEventType::ButtonDown && PressInLevel(target, playerIndex)) return;
    if (callback && (!callback->gameplayOnly || M::IN()->controlAllowed)) ClickOnCallback(*callback, event);
}

Collider* PlayerController::GetBestTarget(Vec2 tap, std::span<Collider* const> colliders) {
    if (colliders.size() <= 1) return colliders.empty() ? nullptr : colliders.front();
    const ClickPriorities priorities = PrepareHintPriorities();
    Collider* best = nullptr;
    float bestScore = 0;
    for (Collider* collider : colliders) {
        if (const auto* simple = collider->object->Get<OrderTargetSimple>(); simple && simple->forceClickPriority)
            return collider;
        const float nearness = INPUT_RADIUS - (collider->ClosestPointOfBounds(tap) - tap).Length();
        const float score = nearness + BonusOf(priorities, collider->object->Get<OperativeTarget>());
        if (score <= bestScore) continue;
        bestScore = score;
        best = collider;
    }
    return best;
}

Object* PlayerController::GetTargetGameObject() const {
    const ControllerCursor* const cursor = Cursor() && Cursor()->IsActive() ? Cursor() : nullptr;
    if (_now.button != ActionButtonType::None && !cursor)
        return InputManager::UsesController() && _focus ? _focus->GetInteractionGameObject(_now.button) : nullptr;
    if (_now.button == ActionButtonType::ButtonDown) return nullptr;  // as with the focus, it only leads back
    const ButtonState pointer = Pointer::Button();
    const bool isClick = _now.button != ActionButtonType::None || pointer.wentDown || pointer.wentUp;
    if (!isClick) return nullptr;
    if (Object* const receiver = cursor ? cursor->GetReceiver() : nullptr) return receiver;
    const Collider* const best = GetBestTarget(InputManager::MousePosition(), UnderPointer());
    return best ? best->object : nullptr;
}

const Object* PlayerController::MeantBy(const Object& tapped) {
    const Bubble* const bubble = tapped.Get<Bubble>();
    const BubbleSpeaker* const speaker = bubble ? bubble->GetCharacter() : nullptr;
    const OperativeTarget* const station = speaker ? StationBehind(*speaker) : nullptr;
    return station ? station->object : &tapped;
}

// Somebody may stand before the station that has the focus.
bool PlayerController::FramesMiddleOf(const Object& wanted) const {
    const Collider* const area = wanted.Get<Collider>();
    return InputManager::UsesController() && _focus && area && _focus->GetBounds().Contains(area->Bounds().Center());
}

bool PlayerController::Reaches(const Object& wanted) const {
    const auto isWanted = [&](const Object* tapped) { return tapped && MeantBy(*tapped) == MeantBy(wanted); };
    if (isWanted(GetTargetGameObject())) return true;
    if (_now.button != ActionButtonType::None) return IsConfirm() && FramesMiddleOf(wanted);
    return std::ranges::any_of(UnderPointer(), [&](const Collider* collider) { return isWanted(collider->object); });
}
