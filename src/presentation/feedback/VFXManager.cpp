/*
 * Makes objects pulse when an operative is given a target. `Init` subscribes to that event, and
 * without it only direct calls of `DoPulse` have an effect.
 */
#include "presentation/feedback/VFXManager.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "world/items/Item.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"

template class Registered<VFXManager>;

void VFXManager::Init() {
    M::EM()->OperativeTargetAdded.Subscribe(
        this, [this](OperativeTarget* station, Operative*) { OnAddOperativeTarget(station); });
}

void VFXManager::OnAddOperativeTarget(OperativeTarget* station) {
    if (station->forcePulseOnClick) return DoPulse(station->object);
    // Items that are cookers themselves are left out, so only the others below the station pulse.
    for (const Item* item : station->object->FindAllBelow<Item>())
        if (!item->object->Get<ItemCooker>()) DoPulse(item->object);
}

// A punch that is stopped puts the scale back to rest, whatever that is.
void VFXManager::DoPulse(Object* pulsed, float seconds, Vec2 amount, std::function<void()> onEnd) {
    const std::string name = pulsed->name + "pulseTween";
    // Stopping comes first because the new punch is measured from the current scale: at rest at 2,
    // an amount of -.15 makes -.3.
    Tweens::Stop(pulsed, name);
    Tweens::PunchScale(pulsed, pulsed->Scale() * amount, {.seconds = seconds, .name = name, .onEnd = std::move(onEnd)});
}
