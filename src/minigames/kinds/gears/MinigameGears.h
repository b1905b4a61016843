#pragma once

#include "level/Minigame.h"
#include "minigames/kinds/gears/GearTrain.h"

class Gear;

// Loose wheels are put on their pins, so that the turn of the first reaches every other; then the works are started.
class MinigameGears : public Minigame {
public:
    struct TargetPosition {
        Ref<Object> pin;       // its rotation lets the teeth of its own gear fit
        Ref<Gear> targetGear;  // that belongs here, and stays once it does
        Ref<Gear> sittingGear = {};

        static void Describe(Class<TargetPosition>& table);
    };

    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnMinigameRestart() override;
    void OnPlayButtonMinigame() override;
    void OnButtonDown(MinigameElementButton* button) override;
    void OnButtonUp(MinigameElementButton* button) override;

    bool IsRunning() const { return _engineStarted; }
    bool CorrectGearSize(const TargetPosition& target) const;  // as large as its own; alone, any will do

    std::vector<Ref<Gear>> gears;  // all that have to turn: the driving one first, and those that are fixed
    std::vector<Ref<Gear>> fixedGears;
    std::vector<TargetPosition> gearTargetPositions;
    float gearsRotationAngle = 40;     // degrees a second of the first; the others follow by their size
    float scaleToIncrease = 1.05f;     // of a gear that is carried
    bool ChangeObjScaleInGame = true;  // over a pin it has its own size, as it will sit there
    SceneEvent<> onGearRotateEvent;

    static void Describe(Class<MinigameGears>& table);

private:
    static constexpr float CATCH = .5f;  // units on either axis within which a pin takes a gear

    void LetLoose();
    void Carry();
    TargetPosition* TargetNear(const Gear& gear);  // the first in reach, or none
    void Put(Gear& gear, TargetPosition& target);
    bool FitsBesideOthers(const Gear& gear) const;
    std::vector<Ref<Gear>> MountedGears() const;

    Ref<Gear> _carried;
    Vec2 _grip;
    bool _engineStarted = false;
};
