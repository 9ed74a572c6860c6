#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Pool.h"

// A task is an operation that takes time:
//
//     Task<> Door::Open() {
//         const During guard(opening); // true until the task ends, however it ends
//         co_await seconds(0.5f);
//         co_await connection->SendOpened(number); // another task; it starts here
//     }
//
// Calling the function runs nothing yet. component.start(door.Open()) runs the task up to its first wait. The task ends
// when it is stopped, or when the component that it runs on is hidden or destroyed. Its local variables are destroyed
// then. Parameters must be values: references, pointers and views do not compile.
namespace engine {

enum class Outcome { Ended, Failed, Stopped };

template <class T = void>
class Task;
template <class T = void>
class Running;

// ---- What a task can wait for, besides other tasks ----

struct FrameWait {};
struct StepWait {};
struct FrameEndWait {};
struct SecondsWait {
    double seconds;
    bool real;
};
template <class F>
struct ConditionWait {
    F test;
};
struct ForeverWait {};
struct RoutineWait { // what a routine waits for next, see Routine::nextWait
    enum class For : uint8_t { Frame, Step, Seconds } what;
    double seconds;
    bool real;
};
struct StopWait {};

inline FrameWait nextFrame() { return {}; }
inline StepWait physicsStep() { return {}; } // waits for the next physics step; none comes while the time scale is 0
inline FrameEndWait endOfFrame() { return {}; } // after drawing
inline SecondsWait seconds(double n) { return {n, false}; } // game time; 0 waits for one frame
inline SecondsWait realSeconds(double n) { return {n, true}; }
// Waits until the function returns true. The function is called at once, and then in each frame.
template <class F>
ConditionWait<F> until(F test) {
    return {std::move(test)};
}
inline ForeverWait forever() { return {}; } // until the task is stopped
inline StopWait stopHere() { return {}; } // stops the running task, and with it all tasks that wait for it

namespace detail {

void logEscaped(const char* where); // logs the exception that is being handled

enum class Phase : uint8_t { Fresh, Active, Ended, Failed, Stopped };
enum class WaitList : uint8_t { None, Frame, Step, FrameEnd };

struct Condition {
    virtual bool test() = 0;

protected:
    ~Condition() = default;
};

// The state of a task. It stays in memory after the end of the coroutine while a StateRef points to it.
struct TaskState {
    std::coroutine_handle<> routine;
    Component* runsOn = nullptr;
    Component* operationOf = nullptr; // `madeBy` if the task runs on another component, otherwise null
    Ref<Component> madeBy; // component whose function the task executes
    bool service = false; // `madeBy` is a Service, on which the task always runs
    bool stopping = false; // was stopped while it was running, and ends at its next wait
    bool wantsOutcome = false; // continues even if the awaited task fails or is stopped
    Phase phase = Phase::Fresh;
    WaitList list = WaitList::None;
    uint32_t index = 0; // position in the wait list that `list` names
    uint32_t holders = 0;
    TaskState* awaited = nullptr; // the task that this one waits for
    TaskState* starter = nullptr; // the task that started this one by awaiting it
    TaskState* firstWaiter = nullptr; // the tasks that wait for this one, linked by nextWaiter
    TaskState* nextWaiter = nullptr;
    TaskState* next[2] = {}; // next[0]: the next task in Component::running_; next[1]: in operations_
    TaskState* previous[2] = {};
    std::exception_ptr failure;
    std::exception_ptr raised; // exception taken over from an awaited task; it is in the log already
    uint32_t size = 0;
    void (*destroyValue)(TaskState*) = nullptr;

    bool finished() const { return phase >= Phase::Ended; }
    void hold() { holders++; }
    void release();
};

template <class T>
struct ValueState : TaskState {
    std::optional<T> value;
};

template <class T>
struct StateFor {
    using type = ValueState<T>;
};
template <>
struct StateFor<void> {
    using type = TaskState;
};

class StateRef {
public:
    StateRef() = default;
    explicit StateRef(TaskState* state) : state(state) {
        if (state) state->hold();
    }
    StateRef(const StateRef& other) : StateRef(other.state) {}
    StateRef(StateRef&& other) noexcept : state(std::exchange(other.state, nullptr)) {}
    StateRef& operator=(StateRef other) noexcept {
        std::swap(state, other.state);
        return *this;
    }
    ~StateRef() {
        if (state) state->release();
    }
    TaskState* get() const { return state; }
    TaskState* operator->() const { return state; }

private:
    TaskState* state = nullptr;
};

} // namespace detail

// The scheduler. Game code does not call it.
struct Tasks {
    using State = detail::TaskState;

    static void start(State& task, Component* on); // runs it up to its first wait
    static void startFree(State& task); // runs it on no component, so that hiding an object does not end it
    static void stop(State& task);
    static void stopAll(Component& runningOn); // stops the tasks that run on this component
    static void stopOperations(Component& gone); // stops all tasks that run on `gone` or execute one of its functions
    static void stopEverything();

    static void waitInList(State& task, detail::WaitList list, double seconds = 0, bool real = false,
                           detail::Condition* condition = nullptr);
    static void awaitFresh(State& waiter, State& fresh);
    static void awaitRunning(State& waiter, State& other);
    static void drop(State& unstarted);

    static void resumeFrame();
    static void beginFrame();
    static void beginStep();
    static void resumeStep();
    static void resumeFrameEnd();

    static State* current();
    static int count(); // tasks that have started and not ended

private:
    static bool mayStart(State& task, Component* on);
    static void run(State& task);
    static void goOn(State& task); // decides what runs next, when the task has reached a wait or its end
    static void endStopped(State& waiting);
    static bool isMet(detail::Condition& condition, State& task);
    static void resumeList(detail::WaitList which);
    static void finish(State& task, size_t firstReady);
    static void stopNow(State& task);
    static void join(State& task, Component* on);
    static void leave(State& task);
};

// ---- Awaiters ----

namespace detail {

struct ListAwaiter {
    TaskState& task;
    WaitList list;
    double until = 0;
    bool real = false;
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) { Tasks::waitInList(task, list, until, real); }
    void await_resume() const noexcept {}
};

template <class F>
struct ConditionAwaiter final : Condition {
    TaskState& task;
    F condition;
    std::exception_ptr failure;
    ConditionAwaiter(TaskState& task, F condition) : task(task), condition(std::move(condition)) {}
    bool test() override {
        try {
            return static_cast<bool>(condition());
        } catch (...) {
            failure = std::current_exception();
            return true;
        }
    }
    bool await_ready() { return test(); }
    void await_suspend(std::coroutine_handle<>) { Tasks::waitInList(task, WaitList::Frame, 0, false, this); }
    void await_resume() {
        if (failure) std::rethrow_exception(failure);
    }
};

struct ForeverAwaiter {
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) const noexcept {}
    void await_resume() const noexcept {}
};

struct StopAwaiter {
    TaskState& task;
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) const { Tasks::stop(task); }
    void await_resume() const noexcept {}
};

template <class T>
struct TaskAwaiter {
    TaskState& task;
    StateRef other; // the awaited task, or null if there is nothing to wait for
    bool fresh;
    bool outcome;

    bool await_ready() const { return !other.get() || other->phase == Phase::Ended || other->phase == Phase::Failed; }
    void await_suspend(std::coroutine_handle<>) {
        task.wantsOutcome = outcome;
        if (fresh) Tasks::awaitFresh(task, *other.get());
        else Tasks::awaitRunning(task, *other.get());
    }
    T await_resume() {
        if (other.get() && other->phase == Phase::Failed) {
            task.raised = other->failure;
            std::rethrow_exception(other->failure);
        }
        if constexpr (!std::is_void_v<T>) {
            auto* state = static_cast<ValueState<T>*>(other.get());
            if (!state) return T();
            if (fresh) return std::move(*state->value);
            return *state->value;
        }
    }
};

template <class T>
struct OutcomeAwaiter : TaskAwaiter<T> {
    Outcome await_resume() {
        TaskState* other = this->other.get();
        if (!other) return Outcome::Ended;
        return other->phase == Phase::Ended    ? Outcome::Ended
               : other->phase == Phase::Failed ? Outcome::Failed
                                               : Outcome::Stopped;
    }
};

template <class U>
struct OutcomeOf {
    StateRef other;
    bool fresh;
};

// ---- The coroutine behind a task ----

template <class T>
constexpr bool mayBeHeld() {
    using Value = std::remove_cvref_t<T>;
    return !std::is_reference_v<T> && !std::is_pointer_v<Value> && !std::is_same_v<Value, std::string_view>;
}
// Whether the first parameter of a task can have this type. References are allowed only to what can be the object of a
// member function, since the compiler passes that object first.
template <class T>
constexpr bool mayBeFirst() {
    using Value = std::remove_cvref_t<T>;
    if constexpr (!std::is_lvalue_reference_v<T>) return mayBeHeld<T>();
    else if constexpr (!std::is_class_v<Value>) return false;
    else if constexpr (std::is_base_of_v<Component, Value> || std::is_empty_v<Value>) return true;
    else
        return !std::is_const_v<std::remove_reference_t<T>> && !requires(const Value& v) { v.size(); } &&
               !requires(const Value& v) { v.operator->(); } && !requires(Value& v) { &Value::operator(); };
}
template <class... Arguments>
struct Held : std::true_type {};
template <class First, class... Rest>
struct Held<First, Rest...> : std::bool_constant<mayBeFirst<First>() && (mayBeHeld<Rest>() && ...)> {};

struct PromiseBase {
    TaskState* state;

    std::suspend_always initial_suspend() const noexcept { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    void unhandled_exception() noexcept { state->failure = std::current_exception(); }

    static void* operator new(size_t size) { return takeFromPool(size); }
    static void operator delete(void* memory, size_t size) { returnToPool(memory, size); }

    ListAwaiter await_transform(FrameWait) { return {*state, WaitList::Frame}; }
    ListAwaiter await_transform(StepWait) { return {*state, WaitList::Step}; }
    ListAwaiter await_transform(FrameEndWait) { return {*state, WaitList::FrameEnd}; }
    ListAwaiter await_transform(SecondsWait wait) { return {*state, WaitList::Frame, wait.seconds, wait.real}; }
    template <class F>
    ConditionAwaiter<F> await_transform(ConditionWait<F> wait) {
        return {*state, std::move(wait.test)};
    }
    ForeverAwaiter await_transform(ForeverWait) { return {}; }
    ListAwaiter await_transform(RoutineWait wait) {
        return {*state, wait.what == RoutineWait::For::Step ? WaitList::Step : WaitList::Frame, wait.seconds,
                wait.real};
    }
    StopAwaiter await_transform(StopWait) { return {*state}; }
    template <class U>
    TaskAwaiter<U> await_transform(Task<U>&& task) {
        return {*state, task.take(), true, false};
    }
    template <class U>
    TaskAwaiter<U> await_transform(const Running<U>& task) {
        return {*state, task.state, false, false};
    }
    template <class U>
    OutcomeAwaiter<U> await_transform(OutcomeOf<U>&& wait) {
        return {{*state, std::move(wait.other), wait.fresh, true}};
    }
};

template <class T, class Result>
struct Promise;

} // namespace detail

// A task that has not started. Await it, or start it on a component.
template <class T>
class [[nodiscard("a task does nothing until it is started or awaited")]] Task {
public:
    using IsTask = void;
    using Value = T;

    Task() = default; // an empty task, for which co_await does not wait
    Task(Task&&) noexcept = default;
    template <class U>
        requires(std::is_void_v<T> && !std::is_void_v<U>)
    Task(Task<U>&& other) : state(other.take()) {} // the value is dropped
    Task& operator=(Task&& other) noexcept {
        Task old(std::move(*this));
        state = std::move(other.state);
        return *this;
    }
    ~Task() {
        if (state.get()) Tasks::drop(*state.get());
    }
    explicit operator bool() const { return state.get(); }

    detail::StateRef take() { return std::move(state); }

private:
    template <class U, class Result>
    friend struct detail::Promise;
    explicit Task(detail::TaskState* state) : state(state) {}
    detail::StateRef state;
};

// A task that has started. Any number of tasks can wait for it, even after its end.
template <class T>
class Running {
public:
    Running() = default; // refers to no task, so co_await does not wait
    explicit Running(detail::StateRef state) : state(std::move(state)) {}
    template <class U>
        requires(std::is_void_v<T> && !std::is_void_v<U>)
    Running(const Running<U>& other) : state(other.state) {}

    bool isRunning() const { return state.get() && !state->finished(); }
    bool hasFailed() const { return state.get() && state->phase == detail::Phase::Failed; }
    bool wasStopped() const { return state.get() && state->phase == detail::Phase::Stopped; }
    void stop() {
        if (isRunning()) Tasks::stop(*state.get());
    }

    detail::StateRef state;
};

// Waits for a task, and continues even if it fails or is stopped: Outcome how = co_await outcomeOf(door.Open());
template <class T>
detail::OutcomeOf<T> outcomeOf(Task<T>&& task) {
    return {task.take(), true};
}
template <class T>
detail::OutcomeOf<T> outcomeOf(const Running<T>& task) {
    return {task.state, false};
}

namespace detail {

template <class T>
struct PromiseResult : PromiseBase {
    template <class U>
    void return_value(U&& value) {
        static_cast<ValueState<T>*>(state)->value.emplace(std::forward<U>(value));
    }
};
template <>
struct PromiseResult<void> : PromiseBase {
    void return_void() const noexcept {}
};

template <class T, class Result = PromiseResult<T>>
struct Promise : Result {
    using State = typename StateFor<T>::type;

    Promise() {
        this->state = new (takeFromPool(sizeof(State))) State();
        this->state->size = sizeof(State);
        this->state->destroyValue = [](TaskState* state) { static_cast<State*>(state)->~State(); };
        this->state->routine = std::coroutine_handle<Promise>::from_promise(*this);
    }
    // For a member function, the first argument is the object on which it was called.
    template <class First, class... Rest>
    explicit Promise(First& first, Rest&...) : Promise() {
        if constexpr (std::is_base_of_v<Component, First>) {
            this->state->operationOf = const_cast<std::remove_const_t<First>*>(&first);
            this->state->madeBy = this->state->operationOf;
            this->state->service = std::is_base_of_v<Service, First>;
        }
    }
    Task<T> get_return_object() { return Task<T>(this->state); }
};

} // namespace detail

template <class T>
Running<T> Component::start(Task<T> task) {
    detail::StateRef state = task.take();
    if (state.get()) Tasks::start(*state.get(), this);
    return Running<T>(std::move(state));
}

// Starts a task that runs on no component, so that hiding an object does not end the task.
template <class T>
Running<T> startFree(Task<T> task) {
    detail::StateRef state = task.take();
    if (state.get()) Tasks::startFree(*state.get());
    return Running<T>(std::move(state));
}

inline void startCalled(Component& on, Task<>&& task) { on.start(std::move(task)); }
template <class T>
void startCalled(Component& on, Task<T>&& task) {
    on.start(std::move(task));
}

// Returns a callback that does nothing once the running task has ended. Use it for callbacks that write to local
// variables of the task.
template <class F>
auto tiedToTask(F f) {
    return [task = Running<>(detail::StateRef(Tasks::current())), f = std::move(f)](auto&&... arguments) mutable {
        if (task.isRunning()) f(std::forward<decltype(arguments)>(arguments)...);
    };
}

// Calls a function when the scope ends or the task is stopped. To set and reset a flag, use During.
template <class F>
class [[nodiscard]] Guard {
public:
    explicit Guard(F f) : f(std::move(f)) {}
    Guard(const Guard&) = delete;
    ~Guard() {
        try {
            f();
        } catch (...) {
            detail::logEscaped("A guard");
        }
    }

private:
    F f;
};

// Keeps a flag true until the scope ends or the task is stopped. Example: const During buying(isBuying);
class [[nodiscard]] During {
public:
    explicit During(bool& flag) : flag(flag) { flag = true; }
    During(const During&) = delete;
    ~During() { flag = false; }

private:
    bool& flag;
};

} // namespace engine

template <class T, class... Arguments>
struct std::coroutine_traits<engine::Task<T>, Arguments...> {
    static_assert(engine::detail::Held<Arguments...>::value,
                  "A task holds its arguments by value: no references, pointers or "
                  "views, and no lambda with captures (write a member function, or pass what it needs as arguments)");
    using promise_type = engine::detail::Promise<T>;
};
