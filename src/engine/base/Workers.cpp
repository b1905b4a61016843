/*
 * Runs jobs on a fixed set of threads that take them from one queue, oldest first. Each job is
 * entered under its frame number until it has run, and both kinds of waiting look only at these
 * entries. One mutex guards queue and entries, and is released while a job runs.
 */
#include "engine/base/Workers.h"

#include <condition_variable>
#include <deque>
#include <limits>
#include <set>
#include <thread>
#include <vector>

#include "engine/base/Time.h"

namespace {

constexpr int64_t ASIDE = std::numeric_limits<int64_t>::max();  // in place of a frame: later than all of them

class Pool {
public:
    Pool() {
        // The thread count may be reported as 0 when unknown, hence the minimum.
        for (unsigned i = 0; i < std::max(2u, std::thread::hardware_concurrency()); ++i)
            _threads.emplace_back([this](std::stop_token stop) { Work(stop); });
    }

    void Add(std::function<void()> job, int64_t frame) {
        const std::lock_guard lock(_mutex);
        // The job keeps its own entry's iterator, which other insertions and removals leave valid,
        // so that finishing removes one entry and not all of that frame.
        _jobs.push_back({std::move(job), _unfinished.insert(frame)});
        _added.notify_one();
    }

    bool HasCaughtUpWith(int64_t frame) {
        const std::lock_guard lock(_mutex);
        // The set is sorted, so its first entry is the oldest frame still at work.
        return _unfinished.empty() || *_unfinished.begin() > frame;
    }

    void Finish() {
        std::unique_lock lock(_mutex);
        _finished.wait(lock, [this] { return _unfinished.empty(); });
    }

private:
    struct Job {
        std::function<void()> run;
        std::multiset<int64_t>::iterator entry;
    };

    void Work(std::stop_token stop) {
        std::unique_lock lock(_mutex);
        // On a stop request this still returns true while jobs are queued, so the threads empty
        // the queue before they end.
        while (_added.wait(lock, stop, [this] { return !_jobs.empty(); })) {
            Job job = std::move(_jobs.front());
            _jobs.pop_front();
            lock.unlock();
            job.run();
            // Frees what the job captured before it counts as finished, and outside the lock.
            job.run = nullptr;
            lock.lock();
            _unfinished.erase(job.entry);
            if (_unfinished.empty()) _finished.notify_all();
        }
    }

    std::mutex _mutex;
    std::condition_variable_any _added;
    std::condition_variable _finished;
    std::deque<Job> _jobs;
    std::multiset<int64_t> _unfinished;  // the frames in which they were begun
    std::vector<std::jthread> _threads;  // last, so that they end before the rest does
};

Pool& ThePool() {
    static Pool pool;
    return pool;
}

}  // namespace

void Workers::Enqueue(std::function<void()> job) { ThePool().Add(std::move(job), Time::FrameNumber()); }
void Workers::EnqueueAside(std::function<void()> job) { ThePool().Add(std::move(job), ASIDE); }
bool Workers::HasCaughtUpWith(int64_t frame) { return ThePool().HasCaughtUpWith(frame); }
void Workers::Finish() { ThePool().Finish(); }
