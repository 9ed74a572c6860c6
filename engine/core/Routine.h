#pragma once

#include <coroutine>
#include <exception>
#include <source_location>
#include <string_view>
#include <utility>

#include "engine/core/Pool.h"
#include "engine/core/Task.h"

namespace engine {

// A coroutine that its owner runs step by step. The owner can ask which function it runs and for what it waits, and can
// drop it at any wait. If the routine's own code drops the routine, it still runs up to its next wait.
//
//     Routine Unit::Attack() {
//         co_await nextFrame();
//         co_await MoveTo(place); // another routine, which the owner runs to its end first
//     }
class Routine {
public:
    enum class Wait { Frame, Step, Seconds, Other };

    struct promise_type {
        uint32_t holders = 0;
        Wait wait = Wait::Frame;
        double seconds = 0;
        bool realSeconds = false;
        bool running = false; // true while step() runs the routine's code
        std::coroutine_handle<promise_type> other; // the routine that this one waits for and keeps alive
        std::string_view name;
        std::exception_ptr failure;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend(std::source_location where = std::source_location::current()) {
            name = functionName(where.function_name());
            return {};
        }
        std::suspend_always final_suspend() const noexcept { return {}; }
        void return_void() const noexcept {}
        void unhandled_exception() { failure = std::current_exception(); }
        ~promise_type() { setOther(nullptr); }

        static void* operator new(size_t size) { return takeFromPool(size); }
        static void operator delete(void* memory, size_t size) { returnToPool(memory, size); }

        std::suspend_always await_transform(FrameWait) { return waitFor(Wait::Frame); }
        std::suspend_always await_transform(StepWait) { return waitFor(Wait::Step); }
        std::suspend_always await_transform(SecondsWait w) {
            seconds = w.seconds;
            realSeconds = w.real;
            return waitFor(Wait::Seconds);
        }
        std::suspend_always await_transform(const Routine& routine) {
            setOther(routine.handle);
            return waitFor(Wait::Other);
        }

    private:
        friend class Routine;
        std::suspend_always waitFor(Wait what) {
            wait = what;
            return {};
        }
        void setOther(std::coroutine_handle<promise_type> routine);
        static std::string_view functionName(std::string_view signature);
    };

    Routine() = default; // an empty routine, which counts as finished
    Routine(const Routine& other) : Routine(other.handle) {}
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() { release(handle); }

    explicit operator bool() const { return static_cast<bool>(handle); }
    bool operator==(const Routine& other) const { return handle == other.handle; }

    // Runs the routine to its next wait. Returns false if the routine has ended. If it throws an exception, it ends,
    // and step() rethrows the exception. A routine cannot step itself.
    bool step();
    bool isFinished() const { return !handle || handle.done(); }
    std::string_view name() const { return handle ? handle.promise().name : std::string_view(); }

    // Returns what a task has to await between two steps: while (routine.step()) co_await routine.nextWait();
    RoutineWait nextWait() const;

    Wait wait() const { return handle.promise().wait; }
    double waitSeconds() const { return handle.promise().seconds; }
    bool waitsRealSeconds() const { return handle.promise().realSeconds; }
    Routine waitedFor() const { return Routine(handle.promise().other); } // the routine that this one waits for

private:
    explicit Routine(std::coroutine_handle<promise_type> handle) : handle(handle) {
        if (handle) handle.promise().holders++;
    }
    static void release(std::coroutine_handle<promise_type> handle);

    std::coroutine_handle<promise_type> handle;
};

} // namespace engine

template <class... Arguments>
struct std::coroutine_traits<engine::Routine, Arguments...> {
    static_assert(
        engine::detail::Held<Arguments...>::value,
        "A routine holds its arguments by value: no references, pointers "
        "or views, and no lambda with captures (write a member function, or pass what it needs as arguments)");
    using promise_type = engine::Routine::promise_type;
};
