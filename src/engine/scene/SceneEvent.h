#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Object.h"

// A call that a file has bound to an event: "OnClickPlay", or
// {"target": "Lamp", "call": "SetActive", "argument": true}, with "object": "Name" for an object as the argument.
// Without a target it goes to the event's own object or the nearest ancestor that has the operation.
struct Binding {
    void Call(const Value& raisedWith) const;  // a constant argument wins

    Ref<Object> object;        // the target, or where the search for one begins
    Ref<Component> component;  // when the target names one: "Lamp:Animator"
    enum class Aim { Nearest, Object, Component } aim = Aim::Nearest;
    std::string operation;
    Value argument;
};

// An event that scene files can bind calls to. These run after the subscribers, and `Clear` leaves them.
template <class... Args>
class SceneEvent : public Event<Args...> {
public:
    void Raise(Args... args) const {
        const std::vector<Binding> snapshot = bindings;
        Event<Args...>::Raise(args...);
        for (const Binding& binding : snapshot) binding.Call(FirstOf(args...));
    }

    // Makes `handler` the only subscriber.
    template <class T, class F>
    void Set(T* subscriber, F handler) {
        this->Clear();
        this->Subscribe(subscriber, std::move(handler));
    }

    std::vector<Binding> bindings;

private:
    static Value FirstOf() { return {}; }

    template <class First>
    static Value FirstOf(const First& first, const auto&...) {
        if constexpr (std::is_arithmetic_v<First> && !std::is_same_v<First, bool>) {
            return static_cast<double>(first);
        } else if constexpr (std::is_constructible_v<Value, First>) {
            return first;
        } else {
            return {};
        }
    }
};
