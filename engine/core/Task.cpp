#include "engine/core/Task.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Steps.h"
#include "engine/core/Time.h"

namespace engine {

using detail::Phase;
using detail::StateRef;
using detail::TaskState;
using detail::WaitList;

namespace {

struct Waiting {
    TaskState* task;
    std::coroutine_handle<> routine; // copy of task->routine, which saves a slow access to `task`
    double until;
    detail::Condition* condition;
    uint32_t begun;
    bool real;
};
std::vector<Waiting> lists[4];
// For each wait list, the number of the current frame or physics step. Tasks that wait for the next frame or step
// resume only after this number has changed.
uint32_t ticks[4];

// The position of the resumed task in its wait list. The position stays reserved while the task runs, since most tasks
// wait in the same list again.
struct Claim {
    WaitList list = WaitList::None;
    uint32_t index = 0;
} claim;

// The tasks that are running now, the innermost first: a task can start another one.
struct Run {
    TaskState* task;
    Run* outer;
};
Run* innermost = nullptr;
bool isAnyStopping = false; // a running task was stopped, and ends at its next wait

TaskState* freshAwaited = nullptr; // the new task that the running task has just awaited
std::vector<TaskState*> ready; // tasks whose awaited task has ended; they are resumed one after the other
std::vector<StateRef> waitedForStopped; // tasks whose awaited task has been stopped; resumeFrame handles them
std::vector<StateRef> cameTooLate; // tasks that awaited a task which had already been stopped or could not start
TaskState* withoutOwner = nullptr;
int active = 0;

// True if the task is running, or waits for a running task that it started on the same component.
bool isExecuting(const TaskState& task) {
    for (const TaskState* state = &task; state;) {
        for (Run* run = innermost; run; run = run->outer)
            if (run->task == state) return true;
        const TaskState* inner = state->awaited;
        state = inner && inner->starter == state && inner->runsOn == state->runsOn ? inner : nullptr;
    }
    return false;
}

void removeWaiter(TaskState& from, TaskState& waiter) {
    for (TaskState** at = &from.firstWaiter; *at; at = &(*at)->nextWaiter)
        if (*at == &waiter) {
            *at = waiter.nextWaiter;
            break;
        }
    waiter.nextWaiter = nullptr;
}

} // namespace

namespace detail {

void TaskState::release() {
    if (--holders > 0) return;
    uint32_t bytes = size;
    destroyValue(this);
    returnToPool(this, bytes);
}

void logEscaped(const char* where) { log::exception(where); }

} // namespace detail

TaskState* Tasks::current() { return innermost ? innermost->task : nullptr; }
int Tasks::count() { return active; }

void Tasks::drop(State& unstarted) {
    if (unstarted.phase != Phase::Fresh) return;
    unstarted.phase = Phase::Stopped;
    std::exchange(unstarted.routine, nullptr).destroy();
}

// ---- Owners: a component lists the tasks that run on it, and its own operations that run on other components ----

void Tasks::join(State& task, Component* on) {
    task.phase = Phase::Active;
    task.hold();
    active++;
    task.runsOn = on;
    if (task.operationOf == on) task.operationOf = nullptr;
    auto link = [&](int chain, State*& first) {
        task.next[chain] = first;
        task.previous[chain] = nullptr;
        if (first) first->previous[chain] = &task;
        first = &task;
    };
    link(0, on ? on->running_ : withoutOwner);
    if (task.operationOf) link(1, task.operationOf->operations_);
}

void Tasks::leave(State& task) {
    auto unlink = [&](int chain, State*& first) {
        if (task.previous[chain]) task.previous[chain]->next[chain] = task.next[chain];
        else first = task.next[chain];
        if (task.next[chain]) task.next[chain]->previous[chain] = task.previous[chain];
    };
    unlink(0, task.runsOn ? task.runsOn->running_ : withoutOwner);
    if (task.operationOf) unlink(1, task.operationOf->operations_);
    active--;
}

// Returns whether the task can start on this component. If not, the task is dropped and counts as stopped.
bool Tasks::mayStart(State& task, Component* on) {
    if (task.operationOf && !task.madeBy) {
        log::warning("A task was not started because its component has been destroyed");
    } else if (on && (!on->object().isActive() || on->isGone())) {
        log::warning("A task of {0} was not started because \"{1}\" is hidden or destroyed", on->className(),
                     on->object().name());
    } else {
        return true;
    }
    drop(task);
    return false;
}

void Tasks::start(State& task, Component* on) {
    if (task.phase != Phase::Fresh) throw ArgumentError("A task can start only once");
    if (task.service) on = task.madeBy.get();
    if (!mayStart(task, on)) return;
    join(task, on);
    Claim kept = std::exchange(claim, Claim{});
    run(task);
    claim = kept;
}

void Tasks::startFree(State& task) {
    if (task.service) return start(task, nullptr);
    if (!mayStart(task, nullptr)) return;
    join(task, nullptr);
    Claim kept = std::exchange(claim, Claim{});
    run(task);
    claim = kept;
}

// ---- Running ----

static void resume(TaskState& task, std::coroutine_handle<> routine) {
    Run own{&task, innermost};
    innermost = &own;
    routine.resume();
    innermost = own.outer;
}

void Tasks::run(State& task) {
    resume(task, task.routine);
    goOn(task);
}

// Called when a task has run up to a wait or to its end. If the task awaits a new task, runs the new one. If the task
// has ended, resumes the tasks that awaited it.
void Tasks::goOn(State& resumed) {
    size_t firstReady = ready.size(); // calls of goOn can be nested: earlier entries belong to outer calls
    for (State* task = &resumed; task;) {
        State* next = nullptr;
        if (task->routine.done()) finish(*task, firstReady);
        else if (State* fresh = std::exchange(freshAwaited, nullptr)) next = fresh;
        else if (isAnyStopping) endStopped(*task);

        while (!next && ready.size() > firstReady) {
            next = ready[firstReady]; // null if the task was stopped meanwhile
            ready.erase(ready.begin() + static_cast<std::ptrdiff_t>(firstReady));
        }
        if (next) resume(*next, next->routine);
        task = next;
    }
    if (!innermost) isAnyStopping = false;
}

void Tasks::endStopped(State& waiting) {
    StateRef kept(&waiting);
    for (;;) {
        State* top = nullptr;
        for (State* state = &waiting; state; state = state->starter)
            if (state->stopping) top = state;
        if (!top || top->finished()) return;
        stopNow(*top);
    }
}

void Tasks::finish(State& task, size_t firstReady) {
    task.phase = task.failure ? Phase::Failed : Phase::Ended;
    if (task.failure && task.failure != task.raised) {
        try {
            std::rethrow_exception(task.failure);
        } catch (...) {
            log::exception(task.runsOn ? task.runsOn->className() : "A task");
        }
    }
    leave(task);
    std::exchange(task.routine, nullptr).destroy();

    auto place = ready.begin() + static_cast<std::ptrdiff_t>(firstReady);
    for (State* waiter = std::exchange(task.firstWaiter, nullptr); waiter;) {
        waiter->awaited = nullptr;
        place = ready.insert(place, waiter) + 1;
        waiter = std::exchange(waiter->nextWaiter, nullptr);
    }
    task.starter = nullptr;
    task.release();
}

// ---- Stopping ----

void Tasks::stop(State& task) {
    if (task.finished()) return;
    if (isExecuting(task)) task.stopping = isAnyStopping = true;
    else stopNow(task);
}

void Tasks::stopNow(State& task) {
    if (task.finished()) return;
    task.phase = Phase::Stopped;
    if (task.list != WaitList::None) {
        lists[static_cast<int>(task.list)][task.index].task = nullptr;
        task.list = WaitList::None;
    }
    if (!ready.empty()) std::replace(ready.begin(), ready.end(), &task, static_cast<State*>(nullptr));
    if (State* awaited = std::exchange(task.awaited, nullptr)) {
        removeWaiter(*awaited, task);
        if (awaited->starter == &task) {
            awaited->starter = nullptr;
            if (awaited->runsOn == task.runsOn) {
                if (isExecuting(*awaited)) awaited->stopping = isAnyStopping = true;
                else stopNow(*awaited);
            }
        }
    }
    leave(task);
    std::exchange(task.routine, nullptr).destroy(); // calls the destructors of the task's local variables
    for (State* waiter = std::exchange(task.firstWaiter, nullptr); waiter;) {
        State* following = std::exchange(waiter->nextWaiter, nullptr);
        waiter->awaited = nullptr;
        waitedForStopped.emplace_back(waiter);
        waiter = following;
    }
    task.starter = nullptr;
    task.release();
}

static void stopChain(TaskState* first, int chain) {
    std::vector<StateRef> all;
    for (TaskState* task = first; task; task = task->next[chain]) all.emplace_back(task);
    for (auto task = all.rbegin(); task != all.rend(); ++task) Tasks::stop(*task->get()); // the oldest task first
}

void Tasks::stopAll(Component& runningOn) {
    if (runningOn.running_) stopChain(runningOn.running_, 0);
}

void Tasks::stopOperations(Component& gone) {
    stopAll(gone);
    if (gone.operations_) stopChain(gone.operations_, 1);
}

void Tasks::stopEverything() {
    stopChain(withoutOwner, 0);
    waitedForStopped.clear();
    cameTooLate.clear();
}

// ---- Waiting ----

void Tasks::waitInList(State& task, WaitList list, double duration, bool real, detail::Condition* condition) {
    if (list == WaitList::Frame && !real && task.runsOn && livesInSteps(task.runsOn->object())) list = WaitList::Step;
    auto& entries = lists[static_cast<int>(list)];
    const double now = real ? realTime() : list == WaitList::Step ? stepTime() : gameTime();
    double until = duration > 0 ? duration + now - clockRounding : 0;
    uint32_t begun = ticks[static_cast<int>(list)];
    uint32_t index = claim.index;
    if (claim.list == list) {
        claim.list = WaitList::None;
        if (entries[index].task == &task) { // the resumed task itself waits again, and keeps its entry
            Waiting& own = entries[index];
            own.until = until;
            own.condition = condition;
            own.begun = begun;
            own.real = real;
            return;
        }
    } else {
        index = static_cast<uint32_t>(entries.size());
        entries.emplace_back();
    }
    task.list = list;
    task.index = index;
    entries[index] = {&task, task.routine, until, condition, begun, real};
}

void Tasks::awaitFresh(State& waiter, State& fresh) {
    Component* on = fresh.service ? fresh.madeBy.get() : waiter.runsOn;
    // A task that hides or destroys its own object ends at its next wait. If this is a wait for a new task, the new
    // task still runs up to its own first wait.
    bool isLastAwait = waiter.stopping && on == waiter.runsOn && (!fresh.operationOf || fresh.madeBy.isInMemory());
    if (!isLastAwait && !mayStart(fresh, on)) {
        cameTooLate.emplace_back(&waiter);
        return;
    }
    join(fresh, on);
    fresh.starter = &waiter;
    fresh.firstWaiter = &waiter;
    waiter.awaited = &fresh;
    freshAwaited = &fresh;
}

void Tasks::awaitRunning(State& waiter, State& other) {
    if (other.phase == Phase::Stopped) {
        cameTooLate.emplace_back(&waiter);
        return;
    }
    State** at = &other.firstWaiter;
    while (*at) at = &(*at)->nextWaiter;
    *at = &waiter;
    waiter.awaited = &other;
}

// Returns whether the task's condition is met, or false if testing the condition stops the task.
bool Tasks::isMet(detail::Condition& condition, State& task) {
    StateRef kept(&task);
    Run own{&task, innermost};
    innermost = &own;
    bool met = condition.test();
    innermost = own.outer;
    if (!isAnyStopping) return met;
    endStopped(task);
    if (!innermost) isAnyStopping = false;
    return met && !task.finished();
}

void Tasks::resumeList(WaitList which) {
    auto& entries = lists[static_cast<int>(which)];
    uint32_t tick = ticks[static_cast<int>(which)];
    double game = gameTime(), real = realTime();
    size_t count = entries.size();
    size_t empty = 0;
    for (size_t i = 0; i < count; i++) {
        const Waiting& entry = entries[i]; // this reference becomes invalid when another task begins to wait
        if (i + 4 < count) __builtin_prefetch(entries[i + 4].routine.address());
        State* task = entry.task;
        auto routine = entry.routine;
        if (!task) {
            empty++;
            continue;
        }
        if (entry.begun == tick && which != WaitList::FrameEnd) continue;
        if (entry.until > (entry.real ? real : game)) continue;
        if (entry.condition && !isMet(*entry.condition, *task)) {
            if (!entries[i].task) empty++;
            continue;
        }

        // The task keeps its position while it runs, as most tasks wait in the same list again.
        claim = {which, static_cast<uint32_t>(i)};
        resume(*task, routine);
        bool waitsOn = claim.list == WaitList::None && entries[i].task == task;
        if (waitsOn && !isAnyStopping) continue;
        if (!waitsOn) {
            entries[i].task = nullptr;
            if (task->list == which && task->index == i) task->list = WaitList::None;
        }
        goOn(*task);
        claim = {};
        if (!entries[i].task) empty++;
    }
    if (empty == 0) return;
    size_t to = 0;
    for (size_t i = 0; i < entries.size(); i++) {
        if (!entries[i].task) continue;
        entries[i].task->index = static_cast<uint32_t>(to);
        entries[to++] = entries[i];
    }
    entries.resize(to);
}

void Tasks::resumeFrame() {
    // These tasks awaited a task that was stopped already or could not start. They continue only now, one frame later:
    // a task that tries again in a loop would otherwise block the main loop.
    for (StateRef& waiter : std::exchange(cameTooLate, {})) waitedForStopped.push_back(std::move(waiter));
    for (size_t i = 0; i < waitedForStopped.size(); i++) {
        StateRef waiter = waitedForStopped[i];
        if (waiter->finished()) continue;
        if (waiter->wantsOutcome) run(*waiter.get());
        else stopNow(*waiter.get());
    }
    waitedForStopped.clear();
    resumeList(WaitList::Frame);
}

void Tasks::beginFrame() { ticks[static_cast<int>(WaitList::Frame)]++; }
void Tasks::beginStep() { ticks[static_cast<int>(WaitList::Step)]++; }
void Tasks::resumeStep() { resumeList(WaitList::Step); }

void Tasks::resumeFrameEnd() { resumeList(WaitList::FrameEnd); }

} // namespace engine
