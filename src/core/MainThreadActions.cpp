/*
 * Queues callables under a lock and runs them from the frame callback, one after another until the
 * queue is empty.
 */
#include "core/MainThreadActions.h"

#include "engine/data/Class.h"

template class Registered<MainThreadActions>;

void MainThreadActions::EnqueueMainThreadAction(std::function<void()> action) {
    const std::lock_guard guard(_lock);
    // An empty function is dropped, as `OnFrame` takes one for the end of the queue.
    if (action) _actions.push(std::move(action));
}

void MainThreadActions::OnFrame() {
    while (const auto action = TakeNext()) action();
}

std::function<void()> MainThreadActions::TakeNext() {
    // Released before the action runs, so an action can enqueue another, which still runs in this
    // frame.
    const std::lock_guard guard(_lock);
    if (_actions.empty()) return {};
    auto next = std::move(_actions.front());
    _actions.pop();
    return next;
}
