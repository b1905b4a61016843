#include "minigames/kinds/search/GrowingObject.h"

#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"

template class Registered<GrowingObject>;

void GrowingObject::Describe(Class<GrowingObject>& table) {
    table.Base<HiddenDifference>();
    table.Field<&GrowingObject::onGrowTrigger>();
}

void GrowingObject::StayIdle() {
    StopAllRoutines();
    InitDifference();
    isActive = false;
    SetPickable(false);
    ShowStage(0);
}

void GrowingObject::StartGrowing(int fromStage, int stages, float secondsForAll, std::function<void()> onGrown) {
    isActive = true;
    StartRoutine(Grow(fromStage, stages, secondsForAll, std::move(onGrown)));
}

Routine GrowingObject::Grow(int fromStage, int stages, float secondsForAll, std::function<void()> onGrown) {
    for (float grown = fromStage; grown < stages; grown += stages * Time::Delta() / secondsForAll) {
        ShowStage(static_cast<int>(grown));
        co_await NextFrame();
    }
    SetFinalState(stages);
    onGrown();
}

void GrowingObject::SetFinalState(int stages) {
    isActive = true;
    ShowStage(stages);
    SetPickable(true);
}

void GrowingObject::TriggerAnimation(std::string_view trigger) {
    HiddenDifference::TriggerAnimation(trigger);
    ShowStage(0);
}

void GrowingObject::ShowStage(int stage) const {
    if (Animator* const animator = object->Get<Animator>()) animator->SetInteger(onGrowTrigger, stage);
}

void GrowingObject::SetPickable(bool pickable) const { Needed(object->Get<Collider>()).SetEnabled(pickable); }
