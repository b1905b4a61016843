/*
 * Moves one layer through its clips and transitions, and gathers the poses and events for the
 * caller instead of applying them. A step first takes a transition that is due, then plays through
 * as many clip ends as its seconds reach, carrying what is left into the next state or round. A
 * transition that is taken resets its triggers in the caller's parameters, so later tests no
 * longer see them.
 */
#include "engine/animators/Playhead.h"

#include "engine/base/Time.h"

namespace {

constexpr int MAX_ENDS = 256;  // in one step; ends a ring of states that take no time

}  // namespace

void Playhead::Enter(int state) {
    _state = state;
    _time = 0;
    _nextEvent = 0;
    _shown = _ended = false;
}

void Playhead::Skip(double seconds) {
    const State& state = Current();
    // Counts from the start of the state, whatever its speed: 5 seconds into a looping clip of
    // length 2 give 1, without the loop 2. An event exactly at that time is still to come.
    _time = state.loop ? std::fmod(seconds, state.length) : std::min<double>(seconds, state.length);
    while (_nextEvent < state.events.size() && state.events[_nextEvent].time < _time) ++_nextEvent;
}

bool Playhead::Step(double seconds, std::vector<double>& parameters, StepOutcome& outcome) {
    const Transition* const taken = TakeTransition(_ended, parameters);
    if (taken && taken->to) {
        if (!_shown) outcome.poses.push_back({&Current(), static_cast<float>(_time)});
        Enter(*taken->to);
    }
    // A finished clip has nothing left to play; true here means that a transition without a target
    // took its triggers.
    if (_ended) return taken;

    double spent = 0;
    for (int ends = 0; ends < MAX_ENDS; ++ends) {
        const State& state = Current();
        const double speed = Speed(parameters), from = _time;
        // At speed 2, from 0.5 and with nothing spent, an event at 1.0 falls 0.25 seconds into the
        // step.
        const auto momentOf = [&](double time) { return spent + (speed > 0 ? std::max(time - from, 0.0) / speed : 0); };

        _time += std::max(seconds - spent, 0.0) * speed;
        const bool atEnd = _time >= state.length - Time::TOLERANCE;
        if (atEnd) _time = state.length;
        for (; _nextEvent < state.events.size() && state.events[_nextEvent].time <= _time + Time::TOLERANCE;
             ++_nextEvent)
            outcome.events.push_back({&state.events[_nextEvent], momentOf(state.events[_nextEvent].time)});
        outcome.poses.push_back({&state, static_cast<float>(_time)});
        _shown = true;
        if (!atEnd) break;

        spent = momentOf(state.length);
        const Transition* const next = TakeTransition(true, parameters);
        if (next && next->to) {
            Enter(*next->to);
        } else if (state.loop) {
            // Starting the round afresh sets the events back too, so they come again in the same
            // step.
            Enter(_state);
        } else {
            _ended = true;
            return next;
        }
    }
    return true;
}

const Playhead::Transition* Playhead::TakeTransition(bool atEnd, std::vector<double>& parameters) const {
    const auto holds = [&](const auto& test) { return test.compare(parameters[test.parameter], test.operand); };
    // The first match in the list wins, and one without conditions matches at once.
    for (const Transition& transition : Current().transitions) {
        if ((transition.atEnd && !atEnd) || (!transition.reenters && transition.to == _state)) continue;
        if (!std::ranges::all_of(transition.conditions, holds)) continue;
        for (const AnimatorController::Condition& condition : transition.conditions) {
            if (_controller->parameters[condition.parameter].kind == ParameterKind::Trigger)
                parameters[condition.parameter] = 0;
        }
        return &transition;
    }
    return nullptr;
}

double Playhead::Speed(const std::vector<double>& parameters) const {
    const State& state = Current();
    const double speed = state.speed * (state.speedParameter ? parameters[*state.speedParameter] : 1);
    // A negative speed stands still rather than playing backwards, and so does one that is not a
    // number.
    return speed > 0 ? std::min(speed, 1 / Time::TOLERANCE) : 0;
}
