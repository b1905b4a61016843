#pragma once

#include "engine/animators/AnimatorController.h"

// What a step has found to be shown and called.
struct StepOutcome {
    struct Pose {
        const AnimatorController::State* state;
        float time;
    };
    struct Due {
        const AnimatorController::Call* event;
        double moment;  // seconds into the step
    };

    std::vector<Pose> poses;  // every state that was passed, so that none leaves its fields half way
    std::vector<Due> events;
};

// Where one layer of an animator stands. It touches no object, so nothing can change under it during a step.
class Playhead {
public:
    using State = AnimatorController::State;

    Playhead(const AnimatorController& controller, int layer) : _controller(&controller), _layer(layer) { Enter(0); }

    const State& Current() const { return _controller->layers[_layer][_state]; }
    void Enter(int state);
    void Skip(double seconds);  // without the events on the way

    // Takes one transition that is due, then plays on. False when nothing can happen until a parameter changes.
    bool Step(double seconds, std::vector<double>& parameters, StepOutcome& outcome);

private:
    using Transition = AnimatorController::Transition;

    const Transition* TakeTransition(bool atEnd, std::vector<double>& parameters) const;
    double Speed(const std::vector<double>& parameters) const;

    const AnimatorController* _controller;
    int _layer;
    int _state = 0;
    double _time = 0;
    size_t _nextEvent = 0;
    bool _shown = false;
    bool _ended = false;
};
