#pragma once

#include "world/stations/OperativeTarget.h"

class Slider;

// A piece of work that takes a while. An operative fills its bar until it is full, another job is lined up or an
// interruption is due; what is done stays done. It is hidden until a side objective shows it.
class ProgressPoint : public OperativeTarget {
public:
    void Init();  // at the start of a level
    void Show(bool show);
    void Interact(PathWalker& walker, Callback onFinish) override;

    float progress = 0;         // from 0 to 1
    float progressSpeed = .1f;  // a second
    Ref<Slider> progressBar;
    std::vector<float> interruptProgressValues;  // ascending
    Ref<OperativeTarget> interruptTarget;        // where an interruption sends the operative

    static void Describe(Class<ProgressPoint>& table);

protected:
    Routine Interaction(Ref<Operative> worker, Callback onFinish, Ref<Mechanics>) override;

private:
    Routine Announce();
    void HideAnnouncement() const;
    void Advance();
    float NextStageThreshold() const;
    void StepStage();
    bool PassInterruption();
    void PlayForHelpers(std::string OperativeHelper::*animation, std::string_view usual) const;
    void OnFullProgress();
    void ShowBar(bool shown) const;

    RoutineHandle _announcing;
    size_t _currentInterruptProgressIndex = 0;
    int _currentStageIndex = 0;
};
