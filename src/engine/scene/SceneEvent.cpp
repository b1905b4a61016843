/*
 * Reads the calls that scene files bind to events, makes them, and carries them over when objects
 * are copied. The codec fills a Binding, where `aim` tells which of the two references counts.
 * Call then works out the target from these each time the event is raised.
 */
#include "engine/scene/SceneEvent.h"

#include "engine/base/Log.h"
#include "engine/data/Class.h"

namespace {

void ReadTarget(Binding& binding, const Json& target, DataReader& reader) {
    binding.aim = Contains(target.AsText(), ":") ? Binding::Aim::Component : Binding::Aim::Object;
    if (binding.aim == Binding::Aim::Object) {
        binding.object = reader.FindObject(target);
    } else {
        Codec<Ref<Component>>::Read(binding.component, target, reader);
    }
}

// A missing target has been reported already, and the ancestors of a template's copies are not known yet.
bool LacksOperation(const Binding& binding) {
    switch (binding.aim) {
        case Binding::Aim::Nearest:
            return binding.object && binding.object->GetScene() &&
                   !binding.object->NearestWithOperation(binding.operation);
        case Binding::Aim::Object:
            return binding.object && !binding.object->HasOperation(binding.operation);
        case Binding::Aim::Component:
            return binding.component && !binding.component->Data().HasOperation(binding.operation);
    }
    return false;
}

}  // namespace

void Binding::Call(const Value& raisedWith) const {
    // A bound false or 0 still wins, since only the empty monostate lets the raised value through.
    const Value& given = std::holds_alternative<std::monostate>(argument) ? raisedWith : argument;
    if (aim == Aim::Component) {
        if (Component* target = component) target->Guard([&] { target->Data().Call(operation, given); });
        return;
    }
    if (!object) return;
    // Looked up at each call, so a change of parents since loading counts.
    Object* const target = aim == Aim::Nearest ? object->NearestWithOperation(operation) : object.Get();
    if (!target) return Log::Error(object->Path(), ": nothing here or above has the operation ", Quoted(operation));
    target->Call(operation, given);
}

void Codec<Binding>::Read(Binding& binding, const Json& json, DataReader& reader) {
    // These defaults serve the short form, a plain string; `target` and `call` may replace them.
    binding.object = reader.object;
    binding.operation = json.AsText();
    for (const auto& [key, value] : json.AsMap()) {
        if (key == "target")
            ReadTarget(binding, value, reader);
        else if (key == "call")
            binding.operation = value.AsText();
        else if (key == "argument")
            binding.argument = ValueOf(value);
        else if (key == "object")
            binding.argument = Ref<Object>(reader.FindObject(value));
        else
            reader.Error(value,
                         Concat("a binding has \"target\", \"call\", \"argument\" and \"object\", not ", Quoted(key)));
    }
    // Checked after the loop, as `target` and `call` may come in either order.
    if (LacksOperation(binding))
        reader.Error(json, Concat("the target has no operation ", Quoted(binding.operation), " in its class table"));
}

void Codec<Binding>::Copy(const Binding& from, Binding& to, const Redirection& redirection) {
    // The plain copy still refers to the original's objects, so the steps below redirect both
    // references, and the argument when it is an object. std::get cannot throw there, as the copy
    // gave `to.argument` the same kind of value.
    to = from;
    Codec<Ref<Object>>::Copy(from.object, to.object, redirection);
    Codec<Ref<Component>>::Copy(from.component, to.component, redirection);
    if (const auto* argument = std::get_if<Ref<Object>>(&from.argument))
        Codec<Ref<Object>>::Copy(*argument, std::get<Ref<Object>>(to.argument), redirection);
}
