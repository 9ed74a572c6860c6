#pragma once

#include <functional>
#include <memory>

namespace engine {

// Work on another thread, for what would make a frame longer: decoding, merging, computing.
//
//     Background sorting([list = std::move(list)]() mutable { std::ranges::sort(*list); });
//     co_await until([&] { return sorting.isDone(); });
//
// The function may use only what no other code uses meanwhile: no objects of the scene, no assets, no new Name, no log.
// Dropping a Background does not wait for it. What the function holds is always freed on the main thread.
class Background {
public:
    Background() = default;
    explicit Background(std::function<void()> work);
    ~Background();
    Background(Background&&) noexcept = default;
    Background& operator=(Background&& other) noexcept;

    explicit operator bool() const { return job != nullptr; }
    bool isDone() const; // also after a failure
    void wait(); // does the work here if no thread has begun it; throws what the function has thrown

private:
    struct Job;
    friend struct BackgroundThreads;
    std::shared_ptr<Job> job;
};

} // namespace engine
