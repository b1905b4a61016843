#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/base/Ref.h"
#include "engine/routines/Operation.h"

class Component;
class Routine;
struct RoutineRun;

// What a routine can `co_await`, besides another routine, a handle and an operation.
struct Wait {
    enum class Kind { NextFrame, Seconds, RealSeconds, EndOfFrame };

    Kind kind = Kind::NextFrame;
    double seconds = 0;
};
inline Wait NextFrame() { return {}; }
inline Wait Seconds(double seconds) { return {Wait::Kind::Seconds, seconds}; }  // 0 or less: the next frame
inline Wait RealSeconds(double seconds) { return {Wait::Kind::RealSeconds, seconds}; }
inline Wait EndOfFrame() { return {Wait::Kind::EndOfFrame}; }  // after drawing

// A routine that was started. Awaiting it goes on in the frame in which it ends, and never when it is stopped.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<RoutineRun> run) : _run(std::move(run)) {}

    bool IsRunning() const;
    void Stop() const;  // a segment that is running goes on to its next wait

private:
    friend struct RoutineFrame;

    std::shared_ptr<RoutineRun> _run;
};

// The promise of a routine: how it tells the scheduler what it waits for.
struct RoutineFrame {
    struct Awaiter {
        bool await_ready() const noexcept { return false; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const;

        RoutineFrame* frame;
    };

    RoutineFrame() = default;

    // For a method `first` is its object, for a lambda the lambda.
    template <class First, class... Rest>
    explicit RoutineFrame(First& first, Rest&...) {
        using Self = std::remove_cvref_t<First>;
        if constexpr (requires { &Self::operator(); } && std::is_const_v<std::remove_reference_t<First>>)
            static_assert(std::is_empty_v<Self>, "a lambda's captures are gone after the first wait");
        if constexpr (std::is_base_of_v<Tracked, Self>) subject = first.GetLifetime();
    }
    ~RoutineFrame();

    Routine get_return_object();
    std::suspend_always initial_suspend() const noexcept { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    void return_void() const noexcept {}
    void unhandled_exception() noexcept { failure = std::current_exception(); }

    Awaiter await_transform(Wait wait);
    Awaiter await_transform(Routine& routine);
    Awaiter await_transform(Routine&& routine) { return await_transform(routine); }
    Awaiter await_transform(const RoutineHandle& handle);
    Awaiter await_transform(std::shared_ptr<const Operation> operation);

    RoutineRun* run = nullptr;
    RoutineFrame* outer = nullptr;
    RoutineFrame* inner = nullptr;  // owned
    Lifetime subject;               // of the object whose method this is; the routine ends with it
    std::exception_ptr failure;     // what left this frame, or what is to be thrown in it
};

// A sequence written from top to bottom with `co_await`. It does nothing until it is started on a component
// (`StartRoutine`) or awaited by another routine.
class [[nodiscard]] Routine {
public:
    using promise_type = RoutineFrame;

    explicit Routine(RoutineFrame* frame) : _frame(frame) {}
    Routine(Routine&& other) noexcept : _frame(other.Release()) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_frame, other._frame);
        return *this;
    }
    ~Routine();

    RoutineFrame* Release() { return std::exchange(_frame, nullptr); }

private:
    RoutineFrame* _frame;
};

// A parameter that only points at its argument dangles after the first wait, and g++ 12 destroys an owning aggregate
// twice when it is made inside a `co_await` expression.
template <class T>
constexpr bool IS_ROUTINE_PARAMETER = !std::is_reference_v<T> && !std::is_same_v<T, std::string_view> &&
                                      (!std::is_aggregate_v<T> || std::is_trivially_destructible_v<T>);

template <class First, class... Rest>
struct std::coroutine_traits<Routine, First, Rest...> {
    static_assert((IS_ROUTINE_PARAMETER<Rest> && ...),
                  "a routine takes values: no reference, no string_view, and no aggregate that owns memory");
    static_assert(!std::is_same_v<std::remove_cvref_t<First>, std::string_view> &&
                      !std::is_same_v<First, const std::string&>,
                  "a routine takes texts by value");

    using promise_type = RoutineFrame;
};

// Tests the condition at once, and then every frame.
template <class Condition>
Routine Until(Condition condition) {
    static_assert(std::is_trivially_destructible_v<Condition>, "capture by reference: [&]");
    while (!condition()) co_await NextFrame();
}

// The scheduler. Game code starts and stops routines through `Component`.
namespace Routines {

// Runs it to its first wait. Without a host it is the engine's own, and ends only by itself or by its handle.
RoutineHandle Start(Routine routine, Component* host = nullptr);

void ResumeDue();
void ResumeEndOfFrame();
void StopAll();

}  // namespace Routines
