#pragma once

#include <functional>
#include <memory>

namespace engine {

// Runs a function on another thread. For work that would make a frame longer: decoding, merging, computing.
//
//     Background sorting([list = std::move(list)]() mutable { std::ranges::sort(*list); });
//     co_await until([&] { return sorting.isDone(); });
//
// The function may use only data that no other code uses meanwhile. So it must not touch assets or objects of the
// scene, or make a Name from a text. Destroying a Background does not wait for the function; if the function has not
// begun, it never runs. What the function has captured is always freed on the main thread.
class Background {
public:
    Background() = default;
    explicit Background(std::function<void()> work);
    ~Background();
    Background(Background&&) noexcept = default;
    Background& operator=(Background&& other) noexcept;

    explicit operator bool() const { return job != nullptr; }
    bool isDone() const; // also true if the function has thrown an exception
    void wait(); // runs the function on the calling thread if no thread has begun it; rethrows its exception

private:
    struct Job;
    friend struct BackgroundThreads;
    std::shared_ptr<Job> job;
};

} // namespace engine
