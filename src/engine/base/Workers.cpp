#include "engine/base/Workers.h"

#include <condition_variable>
#include <deque>
#include <thread>
#include <vector>

namespace {

class Pool {
public:
    Pool() {
        for (unsigned i = 0; i < std::max(2u, std::thread::hardware_concurrency()); ++i)
            _threads.emplace_back([this](std::stop_token stop) { Work(stop); });
    }

    void Add(std::function<void()> job) {
        const std::lock_guard lock(_mutex);
        _jobs.push_back(std::move(job));
        ++_unfinished;
        _added.notify_one();
    }

    bool IsBusy() {
        const std::lock_guard lock(_mutex);
        return _unfinished > 0;
    }

    void Finish() {
        std::unique_lock lock(_mutex);
        _finished.wait(lock, [this] { return _unfinished == 0; });
    }

private:
    void Work(std::stop_token stop) {
        std::unique_lock lock(_mutex);
        while (_added.wait(lock, stop, [this] { return !_jobs.empty(); })) {
            auto job = std::move(_jobs.front());
            _jobs.pop_front();
            lock.unlock();
            job();
            job = nullptr;
            lock.lock();
            if (--_unfinished == 0) _finished.notify_all();
        }
    }

    std::mutex _mutex;
    std::condition_variable_any _added;
    std::condition_variable _finished;
    std::deque<std::function<void()>> _jobs;
    int _unfinished = 0;
    std::vector<std::jthread> _threads;  // last, so that they end before the rest does
};

Pool& ThePool() {
    static Pool pool;
    return pool;
}

}  // namespace

void Workers::Enqueue(std::function<void()> job) { ThePool().Add(std::move(job)); }
bool Workers::IsBusy() { return ThePool().IsBusy(); }
void Workers::Finish() { ThePool().Finish(); }
