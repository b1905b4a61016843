/*
 * Moves a prop through its list of stages and keeps its slaves in step. `Init` must run before the
 * automatic action can; it picks the first stage and tells the slaves who their master is. An
 * interaction, from outside or from the timer in `OnFrame`, is turned into a stage index, and
 * `SetStage` checks it, shows the stage, restarts the time and reports the change. A slave hands
 * its interactions to its master, which then moves itself and its slaves.
 */
#include "level/props/Stageable.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "level/LevelManager.h"
#include "world/actors/Actor.h"

template class Registered<Stageable>;
template class Registered<SlaveStageable>;

void Stageable::Stage::Describe(Class<Stage>& table) {
    table.Field<&Stage::stageSprite>();
    table.Field<&Stage::stageAnimation>();
    table.Field<&Stage::stageGameObject>();
    table.Field<&Stage::stageObjectsAction>();
}

void Stageable::Describe(Class<Stageable>& table) {
    table.Field<&Stageable::stages>();
    table.Field<&Stageable::initialStageIndex>();
    table.Field<&Stageable::actionType>();
    table.Field<&Stageable::actionTargetStageIndex>();
    table.Field<&Stageable::interactBeforeWorkAnim>();
    table.Field<&Stageable::autoActionType>();
    table.Field<&Stageable::autoActionTimeout>();
    table.Field<&Stageable::haltAutoActionUntilFirstAction>();
    table.Field<&Stageable::slaveStageables>();
    table.Operation("NextStage", &Stageable::NextStage);
    table.Operation("PreviousStage", &Stageable::PreviousStage);
    table.Operation("SetStage", &Stageable::SetStage);
}

void Stageable::Init() {
    _initialized = true;
    _acted = false;
    if (Actor* const actor = object->Get<Actor>()) actor->Init("", "");
    // With 3 stages, an index of 5 becomes 2 and -1 becomes 0. Without stages it becomes 0, which
    // `SetStage` turns down.
    SetStage(std::max(0, std::min<int>(initialStageIndex, std::ssize(stages) - 1)));
    for (SlaveStageable* slave : slaveStageables)
        if (slave) slave->master = this;
}

void Stageable::Interact(ActionType action) {
    // Releases an automatic action that was held back until the first interaction, even if the
    // action is `None`.
    _acted = true;
    const bool isLast = _currentStageIndex + 1 >= std::ssize(stages);
    switch (action) {
        case ActionType::None:
            break;
        case ActionType::NextStage:
            // On the last stage this asks for one that does not exist, so the prop stays there;
            // `Loop` is the action that goes round, with 3 stages from 2 to 0.
            NextStage();
            break;
        case ActionType::PreviousStage:
            PreviousStage();
            break;
        case ActionType::Loop:
            SetStage(isLast ? 0 : _currentStageIndex + 1);
            break;
        case ActionType::SpecificStage:
            SetStage(actionTargetStageIndex);
            break;
    }
    // Uses `SlaveInteract` because a slave's `Interact` would come straight back to this master,
    // without end. A slave applies the action to its own stage and its own target index.
    for (SlaveStageable* slave : slaveStageables)
        if (slave) slave->SlaveInteract(action);
}

std::vector<std::string> Stageable::GetSlaveStageablesNames() const {
    std::vector<std::string> names;
    for (const SlaveStageable* slave : slaveStageables)
        if (slave) names.push_back(slave->object->name);
    return names;
}

void SlaveStageable::Interact(ActionType action) {
    if (master) master->Interact(action);
}

void Stageable::SetStage(int index) {
    // Stands before the range check, so that a stage that is turned down still restarts the time.
    _timer = autoActionTimeout;
    if (index < 0 || index >= std::ssize(stages)) return;
    // Must run before the index changes, since it looks up the stage being left by the current
    // index.
    SwitchStageObject(false);
    _currentStageIndex = index;

    const Stage& stage = stages[index];
    // A stage without an animation leaves the actor doing what it did before.
    if (Actor* const actor = object->Get<Actor>(); actor && !stage.stageAnimation.empty())
        actor->PlayAnimation(stage.stageAnimation, true);
    if (auto* const picture = object->Get<SpriteRenderer>()) picture->sprite = stage.stageSprite;
    SwitchStageObject(true);
    M::EM()->OnStageableChanged(this, index);
}

void Stageable::SwitchStageObject(bool stageLasts) const {
    // An `Enable` object is active during its stage and inactive after it; a `Disable` object is
    // the other way round. Needs a valid current index, which `SetStage` has checked.
    const Stage& stage = stages[_currentStageIndex];
    if (stage.stageGameObject)
        stage.stageGameObject->SetActive(stageLasts == (stage.stageObjectsAction == Stage::ObjectAction::Enable));
}

void Stageable::OnFrame() {
    if (!_initialized || autoActionType == ActionType::None || (haltAutoActionUntilFirstAction && !_acted)) return;
    // The time stands still during a minigame and goes on from where it was.
    if (M::LM() && M::LM()->minigameIsActive) return;
    _timer -= Time::Delta();
    if (_timer >= 0) return;
    // Needed for a slave without a master, whose `Interact` changes no stage and so would not
    // restart the time.
    _timer = autoActionTimeout;
    // The call is virtual, so a slave's automatic action moves its master and the chain with it.
    Interact(autoActionType);
}
