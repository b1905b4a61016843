#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class SlaveStageable;
class Sprite;

// A prop that goes through stages: when an operative works at it, by itself after a time, or with its master.
class Stageable : public Component {
public:
    enum class ActionType { None, NextStage, PreviousStage, Loop, SpecificStage };

    // What the prop's own actor and sprite renderer show, and an object that is switched for as long as it lasts.
    struct Stage {
        enum class ObjectAction { Enable, Disable };

        Asset<Sprite> stageSprite;
        std::string stageAnimation;
        Ref<Object> stageGameObject;
        ObjectAction stageObjectsAction = ObjectAction::Enable;

        static void Describe(Class<Stage>& table);
    };

    void Init();
    void Interact() { Interact(actionType); }
    virtual void Interact(ActionType action);  // its slaves do the same
    void SetStage(int index);                  // one that it lacks only restarts the time
    void NextStage() { SetStage(_currentStageIndex + 1); }
    void PreviousStage() { SetStage(_currentStageIndex - 1); }
    int CurrentStageIndex() const { return _currentStageIndex; }
    std::vector<std::string> GetSlaveStageablesNames() const;

    std::vector<Stage> stages;
    int initialStageIndex = 0;
    ActionType actionType = ActionType::None;
    int actionTargetStageIndex = 0;       // for `SpecificStage`
    bool interactBeforeWorkAnim = false;  // its station moves it when the work starts, not when it ends
    ActionType autoActionType = ActionType::None;
    float autoActionTimeout = 0;  // seconds
    bool haltAutoActionUntilFirstAction = false;
    std::vector<Ref<SlaveStageable>> slaveStageables;

    static void Describe(Class<Stageable>& table);

protected:
    void OnFrame() override;

private:
    void SwitchStageObject(bool stageLasts) const;

    int _currentStageIndex = 0;
    float _timer = 0;  // seconds until the automatic action
    bool _initialized = false, _acted = false;
};

// A prop that follows another. An interaction with it goes to its master, and so moves the whole chain.
class SlaveStageable : public Stageable {
public:
    using Stageable::Interact;
    void Interact(ActionType action) override;
    void SlaveInteract(ActionType action) { Stageable::Interact(action); }  // moves it, and its own slaves, alone
    std::string GetMasterName() const { return master ? master->object->name : ""; }

    Ref<Stageable> master;  // which sets it
};
