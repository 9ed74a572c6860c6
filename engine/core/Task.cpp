#include "engine/core/Task.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace engine {

using detail::Phase;
using detail::StateRef;
using detail::TaskState;
using detail::WaitList;

namespace {

struct Waiting {
    TaskState* task;
    double until;
    bool (*test)(void*);
    void* of;
    uint32_t begun;
    bool real;
};
std::vector<Waiting> lists[4];
uint32_t stepNumber = 0;

// The place of the task that is being resumed. It keeps that place when it waits on in the same list.
struct Claim {
    WaitList list = WaitList::None;
    uint32_t place = 0;
} claim;

TaskState* running = nullptr;        // the innermost
TaskState* freshAwaited = nullptr;   // what the running one has just begun to wait for
std::vector<TaskState*> ready;       // further waiters of what has ended
std::vector<StateRef> waitedForStopped;
TaskState* withoutOwner = nullptr;
int active = 0;

uint32_t roundOf(WaitList list) { return list == WaitList::Step ? stepNumber : frameNumber(); }

bool isInStep(const TaskState& task) {
    for (const TaskState* state = &task; state; state = state->awaited && state->awaited->starter == state ? state->awaited : nullptr)
        if (state->inStep) return true;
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

TaskState* Tasks::current() { return running; }
int Tasks::count() { return active; }

void Tasks::drop(State& unstarted) {
    if (unstarted.phase != Phase::Fresh) return;
    unstarted.phase = Phase::Stopped;
    std::exchange(unstarted.routine, nullptr).destroy();
}

// ---- Owners: two chains of tasks hang on a component, those that run on it and those whose operation is its own ----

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

// Where a task cannot start it is dropped, and reads as stopped.
bool Tasks::mayStart(State& task, Component* on) {
    if (task.operationOf && !task.madeBy) {
        log::warning("A task was not started: the component whose operation it is has been destroyed");
    } else if (on && (!on->object().isActive() || on->isGone())) {
        log::warning("A task of {0} was not started: \"{1}\" is hidden or destroyed", on->className(), on->object().name());
    } else {
        return true;
    }
    drop(task);
    return false;
}

void Tasks::start(State& task, Component* on) {
    if (task.phase != Phase::Fresh) throw ArgumentError("A task runs only once");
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

void Tasks::run(State& first) {
    State* outer = running;
    State* outerFresh = std::exchange(freshAwaited, nullptr);
    size_t waiting = ready.size();
    State* task = &first;
    while (task) {
        running = task;
        task->inStep = true;
        task->routine.resume();
        task->inStep = false;
        if (task->routine.done()) {
            task = finish(*task);
        } else if (State* fresh = std::exchange(freshAwaited, nullptr)) {
            task = fresh; // runs to its own first wait, as if its lines stood here
        } else {
            // At a wait. Whoever was stopped in mid-step ends here, and with it what it started by waiting.
            for (bool again = true; again;) {
                again = false;
                State* top = nullptr;
                for (State* state = task; state; state = state->starter)
                    if (state->stopping) top = state;
                if (top && !top->finished()) {
                    bool last = top == task;
                    stopNow(*top);
                    again = !last && !task->finished();
                }
                if (task->finished()) break;
            }
            task = nullptr;
        }
        if (!task && ready.size() > waiting) {
            task = ready[waiting];
            ready.erase(ready.begin() + static_cast<std::ptrdiff_t>(waiting));
        }
    }
    running = outer;
    freshAwaited = outerFresh;
}

// Answers the first waiter, which goes on at once.
TaskState* Tasks::finish(State& task) {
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

    State* next = nullptr;
    for (State* waiter = std::exchange(task.firstWaiter, nullptr); waiter;) {
        State* following = std::exchange(waiter->nextWaiter, nullptr);
        waiter->awaited = nullptr;
        // One that was stopped meanwhile goes on only where both are one flow on one component.
        if (waiter->stopping && waiter->runsOn != task.runsOn) stopNow(*waiter);
        else if (!next) next = waiter;
        else ready.push_back(waiter);
        waiter = following;
    }
    task.starter = nullptr;
    task.release();
    return next;
}

// ---- Stopping ----

void Tasks::stop(State& task) {
    if (task.finished()) return;
    if (isInStep(task) || std::find(ready.begin(), ready.end(), &task) != ready.end()) task.stopping = true;
    else stopNow(task);
}

void Tasks::stopNow(State& task) {
    if (task.finished()) return;
    task.phase = Phase::Stopped;
    if (task.list != WaitList::None) {
        lists[static_cast<int>(task.list)][task.place].task = nullptr;
        task.list = WaitList::None;
    }
    if (State* awaited = std::exchange(task.awaited, nullptr)) {
        removeWaiter(*awaited, task);
        if (awaited->starter == &task) {
            awaited->starter = nullptr;
            if (awaited->runsOn == task.runsOn) {
                if (isInStep(*awaited)) awaited->stopping = true;
                else stopNow(*awaited);
            }
        }
    }
    leave(task);
    std::exchange(task.routine, nullptr).destroy(); // its locals: guards clear now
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
    for (auto task = all.rbegin(); task != all.rend(); ++task) Tasks::stop(*task->get()); // in the order they started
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
}

// ---- Waiting ----

void Tasks::waitInList(State& task, WaitList list, double duration, bool real, bool (*test)(void*), void* of) {
    auto& entries = lists[static_cast<int>(list)];
    double until = duration > 0 ? duration + (real ? realTimeExact() : gameTimeExact()) : 0;
    Waiting entry{&task, until, test, of, roundOf(list), real};
    task.list = list;
    if (claim.list == list) {
        task.place = claim.place;
        entries[claim.place] = entry;
        claim.list = WaitList::None;
    } else {
        task.place = static_cast<uint32_t>(entries.size());
        entries.push_back(entry);
    }
}

bool Tasks::awaitFresh(State& waiter, State& fresh) {
    Component* on = fresh.service ? fresh.madeBy.get() : waiter.runsOn;
    if (!(waiter.stopping && on == waiter.runsOn) && !mayStart(fresh, on)) {
        waitedForStopped.emplace_back(&waiter);
        return true;
    }
    join(fresh, on);
    fresh.starter = &waiter;
    fresh.firstWaiter = &waiter;
    waiter.awaited = &fresh;
    freshAwaited = &fresh;
    return true;
}

void Tasks::awaitRunning(State& waiter, State& other) {
    if (other.phase == Phase::Stopped) {
        waitedForStopped.emplace_back(&waiter);
        return;
    }
    State** at = &other.firstWaiter;
    while (*at) at = &(*at)->nextWaiter;
    *at = &waiter;
    waiter.awaited = &other;
}

static void resumeList(WaitList which, void (*run)(TaskState&)) {
    auto& entries = lists[static_cast<int>(which)];
    uint32_t round = roundOf(which);
    double game = gameTimeExact(), real = realTimeExact();
    size_t count = entries.size();
    size_t empty = 0;
    for (size_t i = 0; i < count; i++) {
        Waiting entry = entries[i];
        if (!entry.task) {
            empty++;
            continue;
        }
        if (entry.begun == round && which != WaitList::FrameEnd) continue;
        if (entry.until > (entry.real ? real : game)) continue;
        if (entry.test && !entry.test(entry.of)) continue;
        if (entries[i].task != entry.task) continue; // its own test stopped it
        entries[i].task = nullptr;
        entry.task->list = WaitList::None;
        claim = {which, static_cast<uint32_t>(i)};
        run(*entry.task);
        claim = {};
        if (!entries[i].task) empty++;
    }
    if (empty == 0) return;
    size_t to = 0;
    for (size_t i = 0; i < entries.size(); i++) {
        if (!entries[i].task) continue;
        entries[i].task->place = static_cast<uint32_t>(to);
        entries[to++] = entries[i];
    }
    entries.resize(to);
}

void Tasks::resumeFrame() {
    for (StateRef& waiter : std::exchange(waitedForStopped, {})) {
        if (waiter->finished()) continue;
        if (waiter->wantsOutcome) run(*waiter.get());
        else stopNow(*waiter.get());
    }
    resumeList(WaitList::Frame, run);
}

void Tasks::beginStep() { stepNumber++; }
void Tasks::resumeStep() { resumeList(WaitList::Step, run); }

void Tasks::resumeFrameEnd() { resumeList(WaitList::FrameEnd, run); }

} // namespace engine
