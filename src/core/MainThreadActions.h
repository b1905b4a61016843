#pragma once

#include <functional>
#include <mutex>
#include <queue>

#include "engine/scene/Component.h"

// The one way for another thread to have something done on the game's thread.
class MainThreadActions : public Component {
public:
    // From any thread. Actions run in order in the next frame; one that throws leaves the rest for the frame after.
    void EnqueueMainThreadAction(std::function<void()> action);

protected:
    void OnFrame() override;

private:
    std::function<void()> TakeNext();  // none when the queue is empty

    std::mutex _lock;
    std::queue<std::function<void()>> _actions;
};
