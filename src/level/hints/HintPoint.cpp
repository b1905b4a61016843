/*
 * Registers its object with the hint manager as the pointer's spot for the target, once in each
 * round.
 */
#include "level/hints/HintPoint.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "level/hints/HintManager.h"

template class Registered<HintPoint>;

void HintPoint::Describe(Class<HintPoint>& table) { table.Field<&HintPoint::targetGameObject>(); }

void HintPoint::OnFrame() {
    const HintManager* const advisor = M::HM();
    if (!advisor || !advisor->Initialized()) return;
    // The exchange notes the new round even if Register only warns, so a missing target is
    // reported once a round.
    if (std::exchange(_registeredFor, advisor->Round()) != advisor->Round()) Register();
}

void HintPoint::Register() {
    if (!targetGameObject) return DebugManager::PromptWarning("Hint Point: " + object->name + " target is not set");
    M::HM()->RegisterHintPoint(targetGameObject, this);
}
