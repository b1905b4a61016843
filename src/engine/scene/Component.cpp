/*
 * Carries components through their life: created, enabled, first frame, frames, disabled,
 * destroyed. CallCreated enters a component in `everyone`, CallEnabledOrDisabled queues it for
 * ComponentCalls::FirstFrame, and Frame and AfterFrame pass over it until that has happened. The
 * flags make repeated calls harmless. CallCreated has to come before CallEnabledOrDisabled, since
 * nothing runs that was not created.
 */
#include "engine/scene/Component.h"

#include "engine/base/Log.h"
#include "engine/data/Class.h"
#include "engine/scene/Graveyard.h"
#include "engine/scene/Roster.h"

namespace {

Roster<Component> everyone;
std::vector<Ref<Component>> awaitingFirstFrame;

}  // namespace

void Component::Describe(Class<Component>& table) {
    table.Field("enabled", &Component::IsEnabled, &Component::SetEnabled);
    table.Operation("SetEnabled", &Component::SetEnabled);
}

void Component::SetEnabled(bool enabled) {
    _enabled = enabled;
    CallEnabledOrDisabled();
}

void Component::Destroy() {
    if (_dying) return;
    CallDestroyed();
    // The component's own code ran just now and may have completed the destruction.
    if (IsDestroyed()) return;
    std::erase(object->_components, this);
    Bury();
}

RoutineHandle Component::StartRoutine(Routine routine) {
    // The routine is then freed without having run, and the handle is empty.
    if (_dying || !object->IsActiveInHierarchy()) return {};
    return Routines::Start(std::move(routine), this);
}

void Component::StopAllRoutines() {
    for (const RoutineHandle& routine : std::exchange(_routines, {})) routine.Stop();
}

RoutineHandle Component::CallLater(std::string operation, float seconds) {
    // Started without a host, so StopAllRoutines does not reach it and an inactive object does not
    // prevent it.
    return Routines::Start(DelayedCall(std::move(operation), seconds));
}

std::string Component::Path() const { return Concat(object->Path(), ":", _type->name); }

void Component::CallCreated() {
    // Nothing is marked while the object is inactive, so a later call can still create it.
    if (_created || _dying || !object->IsActiveInHierarchy()) return;
    _created = true;
    everyone.Join(this);
    Guard([this] { OnCreated(); });
}

void Component::CallEnabledOrDisabled() {
    const bool runs = _created && _enabled && !_dying && object->IsActiveInHierarchy();
    if (runs == _running) return;
    // Set before the callback, so that a SetEnabled inside it compares with the new state.
    _running = runs;
    if (runs && !_hadFirstFrame) awaitingFirstFrame.push_back(this);
    Guard([&] { runs ? OnEnabled() : OnDisabled(); });
}

void Component::CallDeactivated() {
    if (_dying || object->IsActiveInHierarchy()) return;
    CallEnabledOrDisabled();
    if (_created) Guard([this] { OnDeactivated(); });
}

void Component::CallDestroyed() {
    // With _dying set, CallEnabledOrDisabled finds that it must not run: OnDisabled comes before
    // OnDestroyed.
    if (std::exchange(_dying, true)) return;
    StopAllRoutines();
    CallEnabledOrDisabled();
    if (_created) Guard([this] { OnDestroyed(); });
}

void Component::Bury() {
    _dying = true;
    EndLifetime();
    Graveyard::Take(this);
}

void Component::Adopt(RoutineHandle routine) {
    // Clears ended routines only when the list is full: with room for 4 and 3 of them over, one
    // stays and the new one fits without growing.
    if (_routines.size() == _routines.capacity()) std::erase_if(_routines, std::not_fn(&RoutineHandle::IsRunning));
    _routines.push_back(std::move(routine));
}

Routine Component::DelayedCall(std::string operation, float seconds) {
    co_await Seconds(seconds);
    Guard([&] {
        if (!Data().Call(operation)) Log::Error(Path(), " has no operation ", Quoted(operation));
    });
}

// Mostly a file has failed to fill what was used, and has been told of already. Here stands what came of it.
void Component::ReportException() const {
    std::vector<std::string> empty;
    for (const std::string_view field : _type->FieldNames()) {
        const Value value = const_cast<Component*>(this)->Data().Field(field).Get();
        // Only fields that hold a Ref<Object> count. Two empty ones, door and lamp, add " (without
        // door, lamp)" to the path.
        const auto* const reference = std::get_if<Ref<Object>>(&value);
        if (reference && !*reference) empty.emplace_back(field);
    }
    Log::Exception(empty.empty() ? Path() : Concat(Path(), " (without ", Join(empty, ", "), ")"));
}

void ComponentCalls::FirstFrame() {
    // By index up to the current size: components enabled by an OnFirstFrame join the queue and
    // have their turn in this pass.
    for (size_t i = 0; i < awaitingFirstFrame.size(); ++i) {
        Component* const component = awaitingFirstFrame[i];
        // One disabled in the meantime keeps its first frame for the next time it is enabled. One
        // queued twice, by being disabled and enabled again, gets it once.
        if (!component || !component->_running || std::exchange(component->_hadFirstFrame, true)) continue;
        component->Guard([&] { component->OnFirstFrame(); });
    }
    awaitingFirstFrame.clear();
}

void ComponentCalls::Frame() {
    everyone.ForEach([](Component& component) {
        if (component._hadFirstFrame) component.OnFrame();
    });
}

void ComponentCalls::AfterFrame() {
    everyone.ForEach([](Component& component) {
        if (component._hadFirstFrame) component.OnAfterFrame();
    });
}

void ComponentCalls::FocusChanged(bool focused) {
    // No test for the first frame here or in the two below, so a component may hear of these
    // before it.
    everyone.ForEach([&](Component& component) { component.OnFocusChanged(focused); });
}

void ComponentCalls::PauseChanged(bool paused) {
    everyone.ForEach([&](Component& component) { component.OnPauseChanged(paused); });
}

void ComponentCalls::Quit() {
    everyone.ForEach([](Component& component) { component.OnQuit(); });
}
