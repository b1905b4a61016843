#pragma once

#include "level/Minigame.h"

class Operative;
class OperativeTarget;

// Marked places of the scene itself are tapped one after another, and the operative whose business each is goes there,
// works, and may have something to say or to show. Several can be under way at once.
class MinigameGoTo : public Minigame {
public:
    struct Target {
        Ref<MinigameElementButton> button;         // the marker, which goes when the place is reached
        Ref<OperativeTarget> operativeTarget;      // where its operative works
        float onReachDelay = 0;                    // seconds of work
        std::string onReachAnimation = "ambient";  // after the work
        Ref<Minigame> minigamePopup;               // started after the work; may be none
        std::string bubbleText;                    // said at the end; may be empty

        static void Describe(Class<Target>& table);
    };

    MinigameGoTo() { minigameWithoutPopup = true; }

    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnButtonUp(MinigameElementButton* button) override;
    void OnMinigameFinish(bool wasInterrupted) override;

    std::vector<Target> targets;
    bool useStorySpeed = true;
    std::string movementAnimationName = "walk";
    float movementSpeed = 2;
    std::string OnFinishAnimationName = "ambient";
    bool displayProgress = false;  // on the panel that an OBJECTIVE row has opened

    static void Describe(Class<MinigameGoTo>& table);

protected:
    void HandleNestedGameplayFinish() override {}

private:
    void Arrive(size_t place, Operative& worker);
    Routine OnReachTarget(size_t place, Ref<Operative> worker);
    Routine ShowMinigame(Ref<Minigame> minigame);
    void Release(Operative* worker);
    void ShowProgress() const;

    std::vector<size_t> _reachedTargets;  // in order of arrival
    size_t _doneTargets = 0;
    std::vector<Ref<Operative>> _lockedWorkers;
};
