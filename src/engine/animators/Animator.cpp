/*
 * Steps the animators: the playheads advance and add poses and events to one outcome, then the
 * poses are written to the fields, then the events are called. Setters and calls may rebind or
 * destroy the animator in the middle, so Write and Announce keep what they use alive and check
 * before going on. An animator whose layers have come to rest is skipped until a parameter
 * changes, a state is played or it is rebound.
 */
#include "engine/animators/Animator.h"

#include "engine/animators/AnimatedFields.h"
#include "engine/animators/Playhead.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/scene/Roster.h"

namespace {

constexpr double SAME_MOMENT = 1e-5;  // seconds

Roster<Animator> animators;

// Verify calls this for its message alone, Announce for the result too. A null has already been
// logged.
Object* ReceiverOf(const AnimatorController::Call& event, const AnimatorController& controller, Object& object) {
    Object* const receiver = object.NearestWithOperation(event.operation);
    if (!receiver) {
        Log::Error(controller.source, ":", event.line, ": nothing at or above ", object.Path(), " has the operation ",
                   Quoted(event.operation));
    }
    return receiver;
}

}  // namespace

template class Registered<Animator>;

void Animator::Describe(Class<Animator>& table) {
    table.Field("controller", &Animator::Controller, &Animator::SetController);
    table.Field<&Animator::speed>();
    table.Field<&Animator::startAt>();
    table.Field<&Animator::realTime>();
    table.Operation("SetTrigger", [](Animator& self, const std::string& name) { self.SetTrigger(name); });
    table.Operation("ResetTrigger", [](Animator& self, const std::string& name) { self.ResetTrigger(name); });
    table.Operation("PlayState", [](Animator& self, const std::string& state) { self.Play(state); });
    table.Operation("Rebind", &Animator::Rebind);
}

Animator::Animator() = default;
Animator::~Animator() = default;

bool Animator::HasParameter(std::string_view name, ParameterKind kind) const {
    const auto index = _controller ? _controller->FindParameter(name) : std::nullopt;
    return index && _controller->parameters[*index].kind == kind;
}

void Animator::Set(std::string_view name, ParameterKind kind, double value) {
    if (HasParameter(name, kind))
        _awake |= std::exchange(_parameters[*_controller->FindParameter(name)], value) != value;
}

void Animator::Rebind() {
    ++_rebinds;
    _parameters.clear();
    _playheads.clear();
    _fresh = true;
    _awake = _controller != nullptr;
    if (_controller) {
        for (const auto& parameter : _controller->parameters) _parameters.push_back(parameter.initial);
        for (size_t layer = 0; layer < _controller->layers.size(); ++layer)
            _playheads.emplace_back(*_controller, layer);
    }
    // Last, because a restored field's setter may come back here: by then the playheads and
    // parameters are new, and the exchange has emptied _fields, so nothing is restored twice. The
    // old fields hold their own reference to the controller, so this works after SetController has
    // replaced it.
    if (const auto fields = std::exchange(_fields, nullptr)) fields->Restore();
}

void Animator::Play(std::string_view state) {
    for (size_t layer = 0; layer < _playheads.size(); ++layer) {
        const AnimatorController::States& states = _controller->layers[layer];
        const auto found = std::ranges::find(states, state, &AnimatorController::State::name);
        if (found == states.end()) continue;
        _playheads[layer].Enter(found - states.begin());
        _awake = true;
        return;
    }
    Log::Error(Path(), " has no state ", Quoted(state));
}

std::string_view Animator::StateName(int layer) const {
    return layer >= 0 && layer < std::ssize(_playheads) ? _playheads[layer].Current().name : std::string_view{};
}

void Animator::SetController(Asset<AnimatorController> controller) {
    _controller = std::move(controller);
    Rebind();
}

void Animator::Verify() {
    if (!_controller) return;
    // A separate set that is bound but not written, so the rest values of the fields in use stay
    // as they are.
    AnimatedFields fields(*this);
    for (const AnimatorController::States& states : _controller->layers) {
        for (const AnimatorController::State& state : states) {
            for (const auto& track : state.tracks) fields.Bind(track);
            for (const auto& event : state.events) ReceiverOf(event, *_controller, *object);
        }
    }
}

void Animator::OnCreated() { animators.Join(this); }

void Animator::StepAll() {
    animators.ForEach([](Animator& animator) {
        if (animator._awake) animator.Step();
    });
}

void Animator::Step() {
    // A negative speed stands still instead of running backwards.
    const double seconds = (realTime ? Time::RealDelta() : Time::Delta()) * std::max(0.f, speed);
    StepOutcome outcome;
    // Cleared before the step, not after it: a parameter set by a setter or an event further down
    // must keep the animator awake for the next frame.
    _awake = false;
    for (Playhead& playhead : _playheads) {
        if (_fresh && startAt > 0) playhead.Skip(startAt);
        _awake |= playhead.Step(seconds, _parameters, outcome);
    }
    // Comes before the setters and calls, so that a rebind from one of them can mark the animator
    // fresh again.
    _fresh = false;

    const auto controller = _controller;  // the outcome points into it, and a call may exchange it
    Write(outcome);
    Announce(outcome, *controller);
}

void Animator::Write(const StepOutcome& outcome) {
    if (!_fields) _fields = std::make_shared<AnimatedFields>(*this);
    const auto fields = _fields;  // a field's setter may rebind
    for (const auto [state, time] : outcome.poses) {
        // After a rebind _fields is null or another object, and the remaining poses belong to the
        // old state; writing them would spoil the restored values.
        for (const auto& track : state->tracks)
            if (_fields == fields && !IsDestroyed()) fields->Write(track, time);
    }
}

// The events of one moment all arrive, whatever the first of them does; a rebind drops only the later ones.
void Animator::Announce(StepOutcome& outcome, const AnimatorController& controller) {
    // The playheads report one after the other, so their events have to be merged by time. Equal
    // moments keep the order in which they were reported.
    std::ranges::stable_sort(outcome.events, {}, [](const auto& due) { return due.moment; });
    const int rebinds = _rebinds;
    double latest = 0;
    for (const auto [event, moment] : outcome.events) {
        // With events at 0.5, 0.5 and 0.75, a rebind in the first still lets the second through
        // and stops at the third. Destruction stops at once.
        if (IsDestroyed() || (_rebinds != rebinds && moment > latest + SAME_MOMENT)) return;
        latest = moment;
        if (Object* receiver = ReceiverOf(*event, controller, *object))
            receiver->Call(event->operation, event->argument);
    }
}
