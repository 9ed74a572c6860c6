/*
 * Runs functions on a pool of one to four threads. A Background and the queue share each job, and
 * whoever first sets its `begun` flag decides its fate: a pool thread or wait() then runs it,
 * while the destructor and a move assignment set the flag to keep a waiting job from running. A
 * pool thread hands each job it has taken to the main thread, whether it ran the job or not.
 */
#include "engine/core/Background.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <exception>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/core/World.h"

namespace engine {

struct Background::Job {
    std::function<void()> work;
    std::exception_ptr failure;
    std::atomic<bool> begun = false, done = false;

    void run() {
        try {
            work();
        } catch (...) {
            failure = std::current_exception();
        }
        // Set after `failure`, so that whoever sees `done` can also read the exception.
        done = true;
        done.notify_all();
    }
};

struct BackgroundThreads {
    std::mutex lock;
    std::condition_variable_any wake;
    std::deque<std::shared_ptr<Background::Job>> waiting;
    std::vector<std::jthread> threads; // last member: the threads end before the members that they use are destroyed

    static BackgroundThreads& all() {
        static BackgroundThreads only;
        return only;
    }

    BackgroundThreads() {
        // 8 cores give 5 - 1 = 4 threads; an unknown number, reported as 0, gives 2 - 1 = 1.
        const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
        for (unsigned i = 0; i < count; i++) threads.emplace_back([this](std::stop_token stop) { live(stop); });
    }

    void add(std::shared_ptr<Background::Job> job) {
        {
            std::lock_guard held(lock);
            waiting.push_back(std::move(job));
        }
        wake.notify_one();
    }

    void live(const std::stop_token& stop) {
        while (true) {
            std::shared_ptr<Background::Job> job;
            {
                std::unique_lock held(lock);
                // A stop request ends the thread even if jobs are still waiting; it leaves them
                // unrun.
                if (!wake.wait(held, stop, [this] { return !waiting.empty(); }) || stop.stop_requested()) return;
                job = std::move(waiting.front());
                waiting.pop_front();
            }
            if (!job->begun.exchange(true)) job->run();
            // The job can hold objects that only the main thread may free.
            World::post([job = std::move(job)]() mutable { job.reset(); });
        }
    }
};

Background::Background(std::function<void()> work) : job(std::make_shared<Job>()) {
    job->work = std::move(work);
    BackgroundThreads::all().add(job);
}

Background::~Background() {
    if (job) job->begun = true; // marks a waiting job as begun, so that no thread runs it
}

Background& Background::operator=(Background&& other) noexcept {
    if (this != &other) {
        if (job) job->begun = true;
        job = std::move(other.job);
    }
    return *this;
}

bool Background::isDone() const { return !job || job->done; }

void Background::wait() {
    if (!job) return;
    if (!job->begun.exchange(true)) job->run();
    // Returns at once if this call has run the job itself; otherwise blocks until the pool thread
    // has finished.
    job->done.wait(false);
    if (job->failure) std::rethrow_exception(job->failure);
}

} // namespace engine
