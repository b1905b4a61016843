/*
 * Finds the object, component and field that a track names, writes the track's value at a given
 * time into it, and can put the earlier value back. Bind connects a track once and keeps the
 * result in its Link; Write binds on demand and then glides along curves or picks the latest
 * switch. Tracks that reach the same field share one Field, whose rest value is read when it is
 * first bound and serves Added and Multiplied tracks as well as Restore.
 */
#include "engine/animators/AnimatedFields.h"

#include <ranges>

#include "engine/animators/Axes.h"
#include "engine/base/Log.h"
#include "engine/scene/Object.h"

namespace {

Object* FindTarget(Object& root, std::string_view path) {
    if (path.empty()) return &root;
    if (Object* exact = root.Child(path)) return exact;
    // A track may leave out the upper part of a path: the first object below whose path ends this
    // way is taken. The root is shut out, as it could match by its own path.
    return root.FindFirst(Reach::Everything,
                          [&](Object& other) { return &other != &root && other.PathEndsWith(path); });
}

Component* FindComponent(const Object& object, const ClassInfo& type) {
    // A derived class counts too, and the first match wins.
    const auto found = std::ranges::find_if(object.Components(), [&](Component* c) { return c->Type().IsA(type); });
    return found != object.Components().end() ? *found : nullptr;
}

// A field of whole numbers takes the nearest.
void Store(BoundField field, const Axes& axes) {
    if (!field.Set(axes.ToValue())) field.Set(std::round(axes.values[0]));
}

}  // namespace

AnimatedFields::AnimatedFields(Animator& animator)
    : _animator(animator), _controller(animator.Controller()), _links(_controller->trackCount) {}

void AnimatedFields::Bind(const Track& track) {
    Link& link = _links[track.index];
    // Marked before connecting, so a track that fails is logged once and then skipped in silence.
    if (std::exchange(link.tried, true)) return;
    if (const char* mistake = Connect(track, link)) {
        // Connect may fail after it has set the field. Write takes null as a sign to leave the
        // track alone.
        link.field = nullptr;
        Log::Error(_controller->source, ":", track.line, ": ", Quoted(track.name), " ", mistake, " on ",
                   _animator.object->Path());
    }
}

const char* AnimatedFields::Connect(const Track& track, Link& link) {
    Object* const target = FindTarget(*_animator.object, track.path);
    if (!target) return "finds no such object";
    Component* const component = track.component ? FindComponent(*target, *track.component) : nullptr;
    if (track.component && !component) return "finds no such component";
    Field& field = component ? FieldOf(*component, component->Data().Field(track.field))
                             : FieldOf(*target, target->Data().Field(track.field));
    link.field = &field;

    // A clip may end by switching its own object or animator off; the rebind that follows must not undo that.
    if (component == &_animator || (target == _animator.object && track.field == "active")) field.restores = false;

    const int axes = Axes::Of(field.rest).count;
    // Curves fit when their last axis exists: four curves need index 3 and fail on a field with
    // two axes, while a track for axis 1 passes. Switches need a field without axes.
    const bool fits = track.curves.empty() ? axes == 0 : track.axis.value_or(track.curves.size() - 1) < axes;
    if (!fits) return "has keys of the wrong kind";
    for (const auto& [time, value] : track.switches) {
        if (!std::holds_alternative<AnyAsset>(field.rest)) {
            if (value.index() != field.rest.index()) return "has keys of the wrong kind";
            link.switches.push_back(value);
            continue;
        }
        // Loaded now, so that no picture arrives late in the middle of the clip.
        const Value shown = field.bound.Get();
        // Setting the path and reading the field back yields the loaded asset, which Write can
        // later assign directly. The value shown before is then put back.
        if (!field.bound.Set(value)) return "names a missing asset";
        link.switches.push_back(field.bound.Get());
        field.bound.Set(shown);
    }
    return nullptr;
}

AnimatedFields::Field& AnimatedFields::FieldOf(const Tracked& owner, BoundField bound) {
    // Two tracks for different axes of one field get the same record, so their written bits add
    // up. A deque keeps the pointers in the links valid while it grows.
    for (Field& field : _fields)
        if (field.owner == owner.GetLifetime() && field.bound.info == bound.info) return field;
    return _fields.emplace_back(Field{owner.GetLifetime(), bound, bound.Get()});
}

void AnimatedFields::Write(const Track& track, float time) {
    Bind(track);
    const Link& link = _links[track.index];
    if (!link.field || !link.field->owner.IsAlive()) return;
    if (!track.curves.empty()) return Glide(track, time, *link.field);

    // Finds the last switch at or before the time: with switches at 0, 1 and 2, time 1.5 makes
    // next the third, and the second applies. Before the first one nothing is written.
    const auto next = std::ranges::upper_bound(track.switches, time, {}, &Track::Switch::time);
    if (next == track.switches.begin()) return;
    link.field->written = 1;
    link.field->bound.Set(link.switches[next - track.switches.begin() - 1]);
}

void AnimatedFields::Glide(const Track& track, float time, Field& field) {
    const Axes rest = Axes::Of(field.rest);
    // Starts from the current value, so axes that this track lacks keep what others gave them.
    Axes axes = Axes::Of(field.bound.Get());
    // One number for a whole vector or colour leaves depth and alpha alone.
    const int keyed = track.curves.size(), spread = rest.count == 4 ? 3 : std::min(rest.count, 2);
    const int first = track.axis.value_or(0), count = track.axis || keyed > 1 ? keyed : spread;
    for (int axis = first; axis < first + count; ++axis) {
        float value = track.curves[keyed > 1 ? axis : 0].At(time);
        // Relative to rest, not to the current value, so nothing piles up from frame to frame: 2
        // added to a rest of 10 stays 12.
        if (track.mode == Track::Mode::Added) value += rest.values[axis];
        if (track.mode == Track::Mode::Multiplied) value *= rest.values[axis];
        axes.values[axis] = value;
        field.written |= 1u << axis;
    }
    Store(field.bound, axes);
}

// The latest first: where two fields share a value, as "color" and "alpha" do, the earlier one saw it untouched.
void AnimatedFields::Restore() {
    for (const Field& field : _fields | std::views::reverse) {
        if (!field.written || !field.restores || !field.owner.IsAlive()) continue;
        const Axes rest = Axes::Of(field.rest);
        Axes axes = Axes::Of(field.bound.Get());
        // Only written axes go back: with written at binary 10, axis 1 is restored and axis 0
        // keeps its current value.
        for (int axis = 0; axis < axes.count; ++axis)
            if (field.written >> axis & 1) axes.values[axis] = rest.values[axis];
        // A single number or a value without axes goes back as it was stored, in its own type.
        field.bound.Set(axes.count > 1 ? axes.ToValue() : field.rest);
    }
}
