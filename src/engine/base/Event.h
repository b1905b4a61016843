#pragma once

#include <cstring>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"

// Names one subscription, for ending it before its subscriber does.
enum class Subscription : uint64_t { None };

// What every `Event` does whatever its arguments are.
class EventBase {
public:
    EventBase() = default;
    EventBase(const EventBase&) = delete;
    EventBase& operator=(const EventBase&) = delete;

    // Ending a subscription that is not there is harmless.
    void Unsubscribe(Subscription subscription);
    void UnsubscribeAll(const Tracked* subscriber);
    void Clear() { _entries.reset(); }
    bool HasSubscribers() const;

protected:
    struct Method {
        Method() = default;
        explicit Method(auto pointer) {
            static_assert(sizeof pointer <= sizeof bytes);
            std::memcpy(bytes, &pointer, sizeof pointer);
        }
        bool operator==(const Method&) const = default;

        char bytes[2 * sizeof(void*)] = {};
    };
    // Not a `std::function`, which would bring dozens of functions to be compiled for every subscription in the game.
    struct AnyHandler {
        virtual ~AnyHandler() = default;
    };
    struct Entry {
        Subscription id;
        Lifetime subscriber;
        Method method;
        std::shared_ptr<AnyHandler> handler;
    };

    Subscription Add(const Tracked& subscriber, Method method, AnyHandler* handler);  // takes it over
    void RemoveLast(const Tracked& subscriber, Method method);

    // Replaced, never changed, so that a raise keeps its snapshot for the price of a pointer.
    std::shared_ptr<const std::vector<Entry>> _entries;

private:
    std::vector<Entry>& Replace(const std::function<bool(const Entry&)>& drops);
};

// A list of callbacks. A raise calls those that were subscribed when it began, in order of subscription; they may
// unsubscribe, destroy their owner or the event, and raise again. A subscription ends with its subscriber.
template <class... Args>
class Event : public EventBase {
public:
    // `handler` is a method of the subscriber or a function; it takes all the arguments, or none.
    template <class T, class F>
    Subscription Subscribe(T* subscriber, F handler) {
        if constexpr (std::is_member_function_pointer_v<F>) {
            return Add(*subscriber, Method(handler), new MethodHandler<T, F>(subscriber, handler));
        } else {
            return Add(*subscriber, {}, new FunctionHandler<F>(std::move(handler)));
        }
    }

    // Of a method that was subscribed twice, the later subscription ends.
    template <class F>
    requires std::is_member_function_pointer_v<F>
    void Unsubscribe(const Tracked* subscriber, F method) { RemoveLast(*subscriber, Method(method)); }
    using EventBase::Unsubscribe;

    // An exception of a handler reaches the caller.
    void Raise(Args... args) const {
        const auto snapshot = _entries;
        if (!snapshot) return;
        for (const Entry& entry : *snapshot)
            if (entry.subscriber.IsAlive()) static_cast<Handler&>(*entry.handler).Call(args...);
    }

    // For one-shot actions: what is subscribed during the raise is kept for the next.
    void RaiseAndClear(Args... args) {
        Event once;
        once._entries = std::move(_entries);
        once.Raise(args...);
    }

private:
    struct Handler : AnyHandler {
        virtual void Call(Args... args) = 0;
    };

    template <class F>
    struct FunctionHandler final : Handler {
        explicit FunctionHandler(F&& given) : function(static_cast<F&&>(given)) {}
        void Call([[maybe_unused]] Args... args) override {
            if constexpr (requires { function(args...); }) {
                function(args...);
            } else {
                function();
            }
        }

        F function;
    };

    template <class T, class F>
    struct MethodHandler final : Handler {
        MethodHandler(T* of, F given) : subscriber(of), method(given) {}
        void Call([[maybe_unused]] Args... args) override {
            if constexpr (requires { (subscriber->*method)(args...); }) {
                (subscriber->*method)(args...);
            } else {
                (subscriber->*method)();
            }
        }

        T* subscriber;
        F method;
    };
};
