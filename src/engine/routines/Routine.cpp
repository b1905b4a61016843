/*
 * Runs coroutines piece by piece, one RoutineRun for each started routine. A run holds a chain of
 * frames, from the outermost to the innermost one being awaited. A `co_await` goes through
 * await_transform, which notes in the run what it waits for or pushes another frame, and then
 * suspends; the loop in RoutineRun::Resume sees what changed and goes on or leaves. ResumeDue and
 * ResumeEndOfFrame wake waiting runs, while a joining run is woken by the end of the other.
 * Nothing here is locked, so all of it belongs on one thread.
 */
#include "engine/routines/Routine.h"

#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Component.h"

// One started routine, with the routines that it awaits.
struct RoutineRun : std::enable_shared_from_this<RoutineRun> {
    // Waiting ends by time or frame, Joining only through the run that is awaited. Finished and
    // Stopped are final.
    enum class State { Executing, Waiting, Joining, Finished, Stopped };

    ~RoutineRun();

    bool IsOver() const { return state == State::Finished || state == State::Stopped; }
    bool IsDue() const;
    void Resume();
    void Stop();
    void Push(RoutineFrame* frame);

    State state = State::Executing;
    Wait::Kind waitsFor{};
    double wakesAt = 0;
    int64_t waitsSince = 0;  // frame number

    // Owns the chain: each frame frees its inner one.
    RoutineFrame* outermost = nullptr;
    RoutineFrame* innermost = nullptr;
    // True while Resume is at work; the frames must not be destroyed then.
    bool onStack = false;
    Ref<Component> host;
    // What left the outermost frame. It is kept for those who await the handle later.
    std::exception_ptr failure;
    std::vector<std::shared_ptr<RoutineRun>> joiners;

private:
    void Pop();
    void DropOrphans();
    void Finish();
    void FreeFrames();
};

namespace {

using State = RoutineRun::State;

std::vector<std::shared_ptr<RoutineRun>> runs;  // in order of start

auto HandleOf(RoutineFrame* frame) { return std::coroutine_handle<RoutineFrame>::from_promise(*frame); }

void Free(RoutineFrame* frame) {
    if (frame) HandleOf(frame).destroy();
}

Routine UntilDone(std::shared_ptr<const Operation> operation) {
    while (operation && !operation->IsDone()) co_await NextFrame();
}

}  // namespace

RoutineRun::~RoutineRun() { FreeFrames(); }

bool RoutineRun::IsDue() const {
    if (state != State::Waiting) return false;
    switch (waitsFor) {
        case Wait::Kind::NextFrame:
            break;
        case Wait::Kind::Seconds:
            // The tolerance lets a wait end when the clock is only a rounding error short of
            // wakesAt.
            if (Time::Now() + Time::TOLERANCE < wakesAt) return false;
            break;
        case Wait::Kind::RealSeconds:
            if (Time::RealNow() + Time::TOLERANCE < wakesAt) return false;
            break;
        case Wait::Kind::EndOfFrame:
            return false;
    }
    // At least one frame passes: Seconds(0) awaited in frame 7 is due in frame 8.
    return waitsSince != Time::FrameNumber();
}

// Only this loop resumes frames: handing over from one to the next would grow the stack in unoptimised builds.
void RoutineRun::Resume() {
    // The code that runs may let go of the last other pointer to this run.
    const auto keep = shared_from_this();
    state = State::Executing;
    onStack = true;
    DropOrphans();
    while (innermost) {
        RoutineFrame* const frame = innermost;
        HandleOf(frame).resume();
        // Three outcomes: the frame ended, and its outer one goes on; it pushed another, which the
        // loop starts next; or it is still the innermost and waits, so the loop leaves.
        if (HandleOf(frame).done()) {
            Pop();
        } else if (innermost == frame) {
            break;
        }
    }
    onStack = false;
    if (!innermost) Finish();
    // Frees what Stop had to leave while a frame was running.
    if (IsOver()) FreeFrames();
}

void RoutineRun::Stop() {
    if (IsOver()) return;
    const auto keep = shared_from_this();
    // Set before the joiners are stopped, so that runs awaiting each other in a circle do not stop
    // each other for ever.
    state = State::Stopped;
    if (!onStack) FreeFrames();
    // They would wait for an end that never comes.
    for (const auto& joiner : std::exchange(joiners, {})) joiner->Stop();
}

void RoutineRun::Push(RoutineFrame* frame) {
    frame->run = this;
    frame->outer = innermost;
    (innermost ? innermost->inner : outermost) = frame;
    innermost = frame;
}

void RoutineRun::Pop() {
    RoutineFrame* const frame = std::exchange(innermost, innermost->outer);
    (innermost ? innermost->failure : failure) = frame->failure;
    (innermost ? innermost->inner : outermost) = nullptr;
    Free(frame);
}

// A method cannot go on once its object is destroyed; whoever awaits it does.
void RoutineRun::DropOrphans() {
    // Looks for the outermost frame whose object is gone; a default Lifetime means that it has
    // none. In a chain A, B, C with B's object gone, popping B frees C too, and A goes on.
    RoutineFrame* orphan = outermost;
    while (orphan && (orphan->subject == Lifetime{} || orphan->subject.IsAlive())) orphan = orphan->inner;
    if (!orphan) return;
    innermost = orphan;
    Pop();
}

void RoutineRun::Finish() {
    if (state != State::Stopped) state = State::Finished;
    // Stopped joiners cannot receive a failure. With none left it goes to the log.
    std::erase_if(joiners, [](const auto& joiner) { return joiner->IsOver(); });
    if (failure && joiners.empty()) Log::Exception(host ? host->Path() : "routine", failure);
    for (const auto& joiner : std::exchange(joiners, {})) {
        // A joiner resumed before this one may have stopped it.
        if (joiner->state != State::Joining) continue;
        joiner->innermost->failure = failure;
        joiner->Resume();
    }
}

void RoutineRun::FreeFrames() {
    innermost = nullptr;
    Free(std::exchange(outermost, nullptr));
}

bool RoutineHandle::IsRunning() const { return _run && !_run->IsOver(); }

void RoutineHandle::Stop() const {
    if (_run) _run->Stop();
}

RoutineFrame::~RoutineFrame() { Free(inner); }

Routine RoutineFrame::get_return_object() { return Routine(this); }

void RoutineFrame::Awaiter::await_resume() const {
    // Taken out as it is thrown, so a routine that catches it does not pass it on at its end.
    if (frame->failure) std::rethrow_exception(std::exchange(frame->failure, nullptr));
}

RoutineFrame::Awaiter RoutineFrame::await_transform(Wait wait) {
    // The state must stay Stopped. The frame suspends all the same, and Resume then frees it.
    if (run->IsOver()) return {this};
    run->state = State::Waiting;
    run->waitsFor = wait.kind;
    run->wakesAt = wait.seconds + (wait.kind == Wait::Kind::Seconds ? Time::Now() : Time::RealNow());
    run->waitsSince = Time::FrameNumber();
    return {this};
}

RoutineFrame::Awaiter RoutineFrame::await_transform(Routine& routine) {
    RoutineFrame* const frame = routine.Release();
    if (!frame) throw std::logic_error("awaited a routine that was started or awaited before");
    run->Push(frame);
    return {this};
}

RoutineFrame::Awaiter RoutineFrame::await_transform(const RoutineHandle& handle) {
    RoutineRun* const other = handle._run.get();
    if (!other || other->state == State::Finished) {
        if (other && other->failure) std::rethrow_exception(other->failure);
        // Without an operation UntilDone ends at once, so no frame is lost on a routine that has
        // already finished.
        return await_transform(UntilDone(nullptr));
    }
    if (other->state == State::Stopped) run->Stop();
    if (run->IsOver()) return {this};
    run->state = State::Joining;
    other->joiners.push_back(run->shared_from_this());
    return {this};
}

RoutineFrame::Awaiter RoutineFrame::await_transform(std::shared_ptr<const Operation> operation) {
    return await_transform(UntilDone(std::move(operation)));
}

Routine::~Routine() { Free(_frame); }

RoutineHandle Routines::Start(Routine routine, Component* host) {
    RoutineFrame* const frame = routine.Release();
    if (!frame) return {};
    const auto run = runs.emplace_back(std::make_shared<RoutineRun>());
    run->host = host;
    run->Push(frame);
    // Adopted before the first segment, in which the host may already stop its routines.
    if (host) host->Adopt(RoutineHandle(run));
    run->Resume();
    return RoutineHandle(run);
}

void Routines::ResumeDue() {
    bool anyOver = false;
    // By index, because a resumed routine may start others and make the list grow.
    for (size_t i = 0; i < runs.size(); ++i) {
        RoutineRun& run = *runs[i];
        if (run.IsDue()) run.Resume();
        anyOver |= run.IsOver();
    }
    if (anyOver) std::erase_if(runs, [](const auto& run) { return run->IsOver(); });
}

void Routines::ResumeEndOfFrame() {
    // Gathered first, so a routine that waits for the end of the frame again has its turn in the
    // next one.
    std::vector<std::shared_ptr<RoutineRun>> due;
    for (const auto& run : runs)
        if (run->waitsFor == Wait::Kind::EndOfFrame && run->state == State::Waiting) due.push_back(run);
    for (const auto& run : due)
        if (run->state == State::Waiting) run->Resume();
}

void Routines::StopAll() {
    // The list is emptied first, as destroying frames runs destructors that may start or stop
    // routines.
    for (const auto& run : std::exchange(runs, {})) run->Stop();
}
