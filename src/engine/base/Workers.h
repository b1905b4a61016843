#pragma once

#include <cstdint>
#include <functional>
#include <future>
#include <memory>

// Threads for reading and decoding. A job touches no object, component or `Ref`, and never waits for the network.
namespace Workers {

void Enqueue(std::function<void()> job);
void EnqueueAside(std::function<void()> job);  // a long one, for which `HasCaughtUpWith` does not wait

template <class F>
auto Run(F job, void (*enqueue)(std::function<void()>) = Enqueue) {
    auto task = std::make_shared<std::packaged_task<decltype(job())()>>(std::move(job));
    enqueue([task] { (*task)(); });
    return task->get_future();
}

auto RunAside(auto job) { return Run(std::move(job), EnqueueAside); }

bool IsReady(const auto& future) { return future.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }

// Whether every job of that frame and of earlier ones has ended. Later ones do not count: under a film there is always
// one.
bool HasCaughtUpWith(int64_t frame);
void Finish();  // waits for every job; with a fixed step this comes before each frame, so that runs repeat

}  // namespace Workers
