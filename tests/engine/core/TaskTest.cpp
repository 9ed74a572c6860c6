/*
 * Starts coroutines on components, advances the world frame by frame and compares the notes they
 * leave with the expected order. taken() empties the list, so a comparison covers just what
 * happened since the one before it. Guard objects inside the coroutines leave a note when the
 * locals are destroyed, which tells a task that is gone from one that is merely waiting. The tests
 * toward the end drive a Routine instead, either through a task that repeats its waits or by
 * calling step() by hand.
 */
#include "WorldFixture.h"

namespace engine {
namespace {

class Worker : public Component {
public:
    int waits = 2;
    Running<> own;

    // With waits at 2 a full run takes two frames: "begins" on start, "goes on" in both frames,
    // and "clears" in the second one, right after the last "goes on".
    Task<> Work(std::string name) {
        // The guard speaks both when the task finishes and when it is stopped, so "clears" alone
        // does not tell which of the two happened. The tests ask the handle for that.
        Guard done([name] { note(name + " clears"); });
        note(name + " begins");
        for (int i = 0; i < waits; i++) {
            co_await nextFrame();
            note(name + " goes on");
        }
    }
    Task<int> Double(int n) {
        co_await nextFrame();
        co_return n * 2;
    }
    Task<> Fail() {
        Guard done([] { note("fail clears"); });
        co_await nextFrame();
        throw FormatError("no such hero");
    }
    // Hiding the object stops this task while its own code is on the stack, so it can only be
    // ended at a wait. It goes on into Work, whose first wait ends both, the inner one first.
    Task<> HideItself() {
        Guard done([] { note("clears"); });
        object().hide();
        note("still runs");
        co_await Work("inner");
        note("never");
    }
    Task<> StopItself() {
        Guard done([] { note("old clears"); });
        // This has to come before start(): the new task then is not among those being stopped,
        // while the current one is stopped but keeps running up to its next wait.
        stopTasks();
        start(Work("new"));
        note("old ends its step");
        co_await nextFrame();
        note("never");
    }
    Task<> EndAfterHiding() {
        object().destroy();
        co_return;
    }
};

class Server : public Service {
public:
    int answers = 0;
    // The answer comes after three frames. The counter goes up before the result is returned, so a
    // test can see that the work was done even if nobody received the answer.
    Task<int> Ask() {
        for (int i = 0; i < 3; i++) co_await nextFrame();
        answers++;
        co_return 7;
    }
};

class TaskTest : public WorldTest {
protected:
    Object& object = World::make("Worker");
    Worker& worker = object.add<Worker>();
};

TEST_F(TaskTest, RunsToItsFirstWaitAtOnce) {
    auto first = worker.start(worker.Work("a"));
    worker.start(worker.Work("b"));
    EXPECT_EQ(taken(), (Seen{"a begins", "b begins"}));
    World::frame(0.1);
    EXPECT_EQ(taken(), (Seen{"a goes on", "b goes on"}));
    World::frame(0.1);
    // Tasks are resumed in the order they were started, and one runs to its next wait or its end
    // before the next one gets its turn. That is why "a clears" stands before "b goes on".
    EXPECT_EQ(taken(), (Seen{"a goes on", "a clears", "b goes on", "b clears"}));
    EXPECT_FALSE(first.isRunning() || first.wasStopped() || first.hasFailed());
}

TEST_F(TaskTest, ChainOfTasksContinuesInOneFrame) {
    struct Chain : Component {
        // Only the innermost call waits, for one frame. Down(6) nests seven tasks, and once depth
        // 0 returns 0, the others add one apiece on the way up, all within that same frame.
        Task<int> Down(int depth) {
            if (depth == 0) co_await nextFrame();
            else co_return co_await Down(depth - 1) + 1;
            co_return 0;
        }
    };
    Chain& chain = object.add<Chain>();
    auto task = chain.start(chain.Down(6));
    World::frame(0.1);
    EXPECT_FALSE(task.isRunning());
    auto deep = chain.start(chain.Down(2000)); // a long chain of waiting tasks must not overflow the stack
    World::frame(0.1);
    EXPECT_FALSE(deep.isRunning());
}

TEST_F(TaskTest, StackDoesNotGrowWithWaits) {
    struct Counter : Component {
        int done = 0;
        Task<> Next() {
            done++;
            co_return;
        }
        Task<> Count() {
            // Next() ends without a wait, so the whole loop runs inside start() and the count is
            // complete before any frame. If each await left something on the stack, a million of
            // them would overflow it.
            for (int i = 0; i < 1000000; i++) co_await Next();
        }
    };
    Counter& counter = object.add<Counter>();
    counter.start(counter.Count());
    EXPECT_EQ(counter.done, 1000000);
}

TEST_F(TaskTest, EndsWithItsComponentAndDestroysItsLocals) {
    auto task = worker.start(worker.Work("a"));
    object.hide();
    EXPECT_EQ(taken(), (Seen{"a begins", "a clears"}));
    EXPECT_TRUE(task.wasStopped());
    // A refused start still gives back a handle, one that counts as stopped, and logs the reason.
    // The last check of the test shows that "b begins" was not noted and that show() does not
    // bring the first task back.
    auto refused = worker.start(worker.Work("b"));
    EXPECT_TRUE(refused.wasStopped() && log.contains("hidden or destroyed"));
    object.show();
    World::run(3);
    EXPECT_EQ(taken(), Seen{});
}

TEST_F(TaskTest, FinishesItsStepWhenItsObjectIsDestroyed) {
    auto task = worker.start(worker.HideItself());
    EXPECT_EQ(taken(), (Seen{"still runs", "inner begins", "inner clears", "clears"}));
    EXPECT_TRUE(task.wasStopped());
    // The object was hidden by the first task. Without show() the next start would be refused, and
    // its handle would count as stopped for the wrong reason.
    object.show();
    // The task ends before it reaches a wait, where it would be stopped.
    EXPECT_FALSE(worker.start(worker.EndAfterHiding()).wasStopped());
}

TEST_F(TaskTest, TaskThatHidesItsObjectRunsToItsNextWait) {
    struct Panel : Component {
        Task<> Release() {
            note("released");
            co_return;
        }
        Task<> Close() {
            Guard done([] { note("clears"); });
            // Destroying the object stops Close, but it still runs to a point where it would have
            // to wait. A finished inner task is no such point, nextFrame() is.
            object().destroy();
            co_await Release(); // Release ends without a wait, so Close goes on
            note("told others");
            co_await nextFrame();
            note("never");
        }
    };
    Panel& panel = object.add<Panel>();
    panel.start(panel.Close());
    EXPECT_EQ(taken(), (Seen{"released", "told others", "clears"}));
}

TEST_F(TaskTest, AwaitingATaskThatCannotStartEndsOrReportsIt) {
    struct Caller : Component {
        Server* server = nullptr;
        int tries = 0;
        // Awaiting a task that was stopped or refused ends the waiting task too, without an
        // exception, so the note after the await is not reached but the guard runs.
        Task<> Need() {
            Guard done([] { note("clears"); });
            co_await server->Ask();
            note("never");
        }
        Task<> TryAgain() { // each try takes a frame, so the main loop is never blocked
            while (co_await outcomeOf(server->Ask()) == Outcome::Stopped) tries++;
            while (co_await outcomeOf(server->start(server->Ask())) == Outcome::Stopped) tries++;
            note("answered");
        }
    };
    Server& server = World::make("Server").add<Server>();
    Caller& caller = object.add<Caller>();
    caller.server = &server;
    server.object().hide();
    auto need = caller.start(caller.Need());
    caller.start(caller.TryAgain());
    // The refusal of Ask reaches the waiting task in a later frame, not within start(), so the
    // handle still counts as running here.
    EXPECT_TRUE(need.isRunning());
    World::run(3);
    EXPECT_TRUE(need.wasStopped());
    EXPECT_EQ(caller.tries, 3);
    server.object().show();
    // The first of these frames counts try four and calls Ask again, now with success. Its three
    // waits end in the fourth frame, where the second loop at once starts another Ask.
    World::run(4); // counts a fourth try, which was refused before show()
    server.object().hide(); // while the server works on the second Ask
    World::run(3);
    // The hidden server stops that Ask and refuses the next ones, which costs one try in each of
    // the three frames: 4 + 3 = 7.
    EXPECT_EQ(caller.tries, 7);
    server.object().show();
    // One frame reports the last refusal and three more let Ask finish, so five are enough.
    World::run(5);
    EXPECT_EQ(taken(), (Seen{"clears", "answered"}));
}

TEST_F(TaskTest, TaskThatStopsItselfRunsToItsNextWait) {
    worker.start(worker.StopItself());
    EXPECT_EQ(taken(), (Seen{"new begins", "old ends its step", "old clears"}));
    World::frame(0.1);
    EXPECT_EQ(taken(), (Seen{"new goes on"}));
}

TEST_F(TaskTest, ExceptionsReachTheWaitingTaskAndAreLoggedOnce) {
    struct Caller : Component {
        Worker* worker = nullptr;
        Task<> Catch() {
            try {
                // The locals of Fail are destroyed before its exception arrives here, hence "fail
                // clears" comes before "caught".
                co_await worker->Fail();
            } catch (const FormatError& error) {
                note(std::string("caught ") + error.what());
            }
        }
        Task<> Pass() { co_await worker->Fail(); }
        Task<> Outer() {
            Outcome how = co_await outcomeOf(Pass());
            note(how == Outcome::Failed ? "failed" : "?");
        }
    };
    Caller& caller = object.add<Caller>();
    caller.worker = &worker;
    caller.start(caller.Catch());
    World::frame(0.1);
    EXPECT_EQ(taken(), (Seen{"fail clears", "caught no such hero"}));
    caller.start(caller.Outer());
    World::frame(0.1);
    EXPECT_EQ(taken(), (Seen{"fail clears", "failed"}));
    // Two throws make two entries. The second exception passes through both Fail and Pass on its
    // way to outcomeOf() and is still logged a single time.
    EXPECT_EQ(log.count(LogKind::Exception), 2);
}

TEST_F(TaskTest, StoppingATaskEndsThoseThatAwaitIt) {
    struct Caller : Component {
        Task<> Wait(Running<> task) {
            Guard done([] { note("waiter clears"); });
            co_await task;
            note("never");
        }
        Task<> Ask(Running<> task) {
            // outcomeOf() turns the end of the awaited task into a value, so this task goes on
            // where Wait, which awaits the handle directly, is ended.
            Outcome how = co_await outcomeOf(task);
            note(how == Outcome::Stopped ? "stopped" : "?");
        }
    };
    Caller& caller = World::make("Caller").add<Caller>();
    auto task = worker.start(worker.Work("a"));
    auto waiter = caller.start(caller.Wait(task));
    caller.start(caller.Ask(task));
    taken();
    task.stop();
    EXPECT_EQ(taken(), (Seen{"a clears"})); // tasks that wait for the stopped task end in the next frame
    World::frame(0.1);
    EXPECT_EQ(taken(), (Seen{"waiter clears", "stopped"}));
    EXPECT_TRUE(waiter.wasStopped());
    caller.start(caller.Wait(Running<>())); // an empty handle counts as an ended task
    // With nothing to wait for, the await returns at once and the code behind it runs inside
    // start(), so here "never" is the expected note.
    EXPECT_EQ(taken(), (Seen{"never", "waiter clears"}));
}

class Chained : public Component {
public:
    Running<> last;
    Task<> Wait(Running<> task, std::string name) {
        Guard done([name] { note(name + " clears"); });
        co_await task;
        note(name + " goes on");
        // Stops the other waiters of this component while they are due in the same frame, and this
        // task as well, which still runs to its end.
        if (name == "first") stopTasks();
    }
    // Depth 0 awaits the stored handle and every other depth starts a task one lower and awaits
    // that. Below(3) thus puts four tasks between Ask() and last.
    Task<> Below(int depth) { co_await (depth == 0 ? last : start(Below(depth - 1))); }
    Task<> Ask() { note(co_await outcomeOf(start(Below(3))) == Outcome::Stopped ? "stopped" : "?"); }
};

TEST_F(TaskTest, StoppedWaiterIsNotResumed) {
    Chained& chained = World::make("Chained").add<Chained>();
    auto task = worker.start(worker.Double(1));
    chained.start(chained.Wait(task, "first"));
    chained.start(chained.Wait(task, "second"));
    World::frame(0);
    // Both waiters are due once Double ends, but the first one stops the second before its turn.
    // The second is cleared at once, the first only after its running step is over.
    EXPECT_EQ(taken(), (Seen{"first goes on", "second clears", "first clears"}));
}

TEST_F(TaskTest, StoppingTheLastTaskEndsAWholeChain) {
    Chained& chained = World::make("Chained").add<Chained>();
    chained.last = worker.start(worker.Work("a"));
    chained.start(chained.Ask());
    taken();
    chained.last.stop();
    // A single frame, even one of no length, has to carry the stop through all four tasks in
    // between up to Ask().
    World::frame(0);
    EXPECT_EQ(taken(), (Seen{"a clears", "stopped"}));
}

TEST_F(TaskTest, ConditionCanStartTasksAndStopItsOwn) {
    struct Waiter : Component {
        int asked = 0;
        Task<> Short() { co_await nextFrame(); }
        Task<> StartMany() {
            co_await until([this] {
                // Adds a hundred tasks while the world is in the middle of checking this very
                // condition, so whatever holds the running tasks must cope with growing at that
                // moment.
                for (int i = 0; i < 100; i++) start(Short());
                return ++asked == 3;
            });
            note("goes on");
        }
        Task<> StopItself() {
            Guard done([] { note("clears"); });
            std::string own = "a local that is too long for the string itself";
            co_await until([this, own, first = true]() mutable {
                // The condition is checked once within start() already. Returning false there
                // moves the interesting part to a later check, which is made by a frame.
                if (std::exchange(first, false)) return false;
                stopTasks();
                // The condition must outlive stopTasks() until it returns, since it still reads
                // its own copy of the text. The text is long enough to need memory of its own, so
                // reading it too late would not go unnoticed by a memory checker.
                note(own);
                return true;
            });
            note("never");
        }
    };
    Waiter& waiter = object.add<Waiter>();
    waiter.start(waiter.StartMany());
    World::run(3);
    EXPECT_EQ(taken(), (Seen{"goes on"}));
    waiter.start(waiter.StopItself());
    World::run(3);
    EXPECT_EQ(taken(), (Seen{"a local that is too long for the string itself", "clears"}));
}

TEST_F(TaskTest, ServiceTaskContinuesWhenTheCallerIsHidden) {
    struct Screen : Component {
        Server* server = nullptr;
        int answer = 0;
        Task<> Open() { answer = co_await server->Ask(); }
    };
    Server& server = World::make("Server").add<Server>();
    Screen& screen = object.add<Screen>();
    screen.server = &server;
    auto task = screen.start(screen.Open());
    World::frame(0.1);
    object.hide();
    // Hiding the screen stops Open, but Ask belongs to the server and goes on. It finishes in the
    // frames that follow, so answers becomes 1 while the answer of the screen stays 0.
    EXPECT_TRUE(task.wasStopped());
    World::run(5);
    EXPECT_EQ(server.answers, 1);
    EXPECT_EQ(screen.answer, 0);
    object.show();
    screen.start(screen.Open());
    World::run(5);
    EXPECT_EQ(screen.answer, 7);
}

TEST_F(TaskTest, OperationsOfADestroyedComponentEnd) {
    Worker& other = World::make("Other").add<Worker>();
    // The task is started by one component but is a method of another. Losing the one whose method
    // it is ends the task, although the starter is still there.
    auto task = other.start(worker.Work("a"));
    object.destroy();
    EXPECT_EQ(taken(), (Seen{"a begins", "a clears"}));
    EXPECT_TRUE(task.wasStopped());
    // Held without being started while its component goes away. Starting it later must give a
    // stopped handle instead of running code on a component that is gone.
    Task<> late = other.Work("b");
    other.object().destroyNow();
    World::frame(0.1);
    EXPECT_TRUE(startFree(std::move(late)).wasStopped());
}

TEST_F(TaskTest, WaitsUseTheirClock) {
    struct Waiter : Component {
        Task<> Game() {
            co_await seconds(0.5);
            note("game");
        }
        Task<> Real() {
            co_await realSeconds(0.5);
            note("real");
        }
        Task<> Step() {
            co_await physicsStep();
            note("step");
        }
        Task<> Until(Shared<bool> flag) {
            co_await until([flag] { return *flag; });
            note("until");
        }
        Task<> UntilFails() {
            co_await until([]() -> bool { throw Error("no condition"); });
        }
    };
    Waiter& waiter = object.add<Waiter>();
    auto flag = make<bool>(false);
    waiter.start(waiter.Game());
    waiter.start(waiter.Real());
    waiter.start(waiter.Step());
    waiter.start(waiter.Until(flag));
    // The condition is checked for the first time inside start(), so its exception shows in the
    // handle before any frame.
    EXPECT_TRUE(waiter.start(waiter.UntilFails()).hasFailed());
    setTimeScale(0);
    // Six frames make 0.6 s of real time, while the game clock stands still and no physics step
    // comes. Only the wait for real time can end.
    World::run(6, 0.1);
    EXPECT_EQ(taken(), (Seen{"real"}));
    *flag = true;
    setTimeScale(1);
    World::frame(0.1);
    EXPECT_EQ(taken(), (Seen{"step", "until"}));
    World::run(5, 0.1);
    EXPECT_EQ(taken(), (Seen{"game"}));
    waiter.start(waiter.Game());
    World::run(29);
    EXPECT_EQ(taken(), Seen{});
    World::run(1); // half a second is 30 frames of 1/60 s, although their sum is slightly less
    EXPECT_EQ(taken(), (Seen{"game"}));
}

TEST_F(TaskTest, TiedCallbacksEndWithTheirComponentOrTask) {
    struct Caller : Component {
        std::function<void(int)> callback;
        Task<> Wait() {
            int got = 0;
            // The callback refers to a local variable of this task. Being tied to the task, it and
            // its copies do nothing once that variable is gone.
            callback = tiedToTask([&](int n) { got = n; });
            co_await until([&] { return got != 0; });
            note("got " + std::to_string(got));
        }
    };
    Caller& caller = object.add<Caller>();
    std::function<void(int)> tied = caller.tied([](int n) { note(std::to_string(n)); });
    caller.start(caller.Wait());
    caller.callback(3);
    World::frame(0.1);
    auto late = caller.callback;
    late(4); // does nothing, since the task and its local variables are gone
    tied(1);
    object.destroy();
    tied(2);
    EXPECT_EQ(taken(), (Seen{"got 3", "1"}));
}

// ---- Routines ----

class Unit : public Component {
public:
    // Holds the current routine. A routine may assign to it while it is running itself: the old
    // one then finishes its step and is cleared at its next wait, much like a task that stops
    // itself.
    Routine state;
    Routine MoveTo() {
        co_await physicsStep();
        note("arrived");
    }
    Routine Attack(int blows) {
        Guard done([] { note("attack clears"); });
        co_await nextFrame();
        co_await MoveTo();
        co_await seconds(blows);
        state = Rest(); // replaces the routine that is running
        note("ends its step");
        co_await nextFrame();
        note("never");
    }
    Routine Rest() { co_return; }
    Routine Walk() {
        co_await nextFrame();
        note("frame");
        co_await physicsStep();
        note("step");
        co_await seconds(0.1);
        note("seconds");
    }
    // Runs the routine up to its next wait and then waits for the same thing as a task, until
    // step() returns false.
    Task<> Live() {
        while (state.step()) co_await state.nextWait();
    }
    Routine Broken() {
        throw RangeError("too far");
        // Not reached, but it makes this function a coroutine. Without it the exception would come
        // from the call Broken() and not from step().
        co_return;
    }
};

TEST_F(TaskTest, TaskWaitsAsItsRoutineDoes) {
    Unit& unit = object.add<Unit>();
    unit.state = unit.Walk();
    auto live = unit.start(unit.Live());
    World::frame(0.01);
    EXPECT_EQ(taken(), (Seen{"frame"}));
    World::frame(0.005); // no physics step is due
    EXPECT_EQ(taken(), Seen());
    // The frames now add up to 0.02 s, when the physics step is due. The wait of 0.1 s starts
    // here, so 0.09 s is too short and another 0.01 s completes it.
    World::frame(0.005);
    EXPECT_EQ(taken(), (Seen{"step"}));
    World::frame(0.09);
    EXPECT_EQ(taken(), Seen());
    World::frame(0.01);
    EXPECT_EQ(taken(), (Seen{"seconds"}));
    EXPECT_FALSE(live.isRunning());
}

TEST_F(TaskTest, RoutinesReportNameAndWait) {
    Unit& unit = object.add<Unit>();
    unit.state = unit.Attack(3);
    EXPECT_EQ(unit.state.name(), "Attack");
    EXPECT_TRUE(unit.state.step() && unit.state.wait() == Routine::Wait::Frame);
    EXPECT_TRUE(unit.state.step() && unit.state.wait() == Routine::Wait::Other);
    // A routine that awaits another one does not step it. The caller has to fetch the inner
    // routine and step it to its end before a step of the outer one gets past the await.
    Routine other = unit.state.waitedFor();
    EXPECT_EQ(other.name(), "MoveTo");
    EXPECT_TRUE(other.step() && other.wait() == Routine::Wait::Step);
    EXPECT_FALSE(other.step());
    EXPECT_TRUE(unit.state.step() && unit.state.wait() == Routine::Wait::Seconds && unit.state.waitSeconds() == 3);
    other = {};
    // Attack replaces itself with Rest during this step, so afterwards state names Rest, which
    // ends in its first step without a wait.
    unit.state.step();
    EXPECT_EQ(taken(), (Seen{"arrived", "ends its step", "attack clears"}));
    EXPECT_EQ(unit.state.name(), "Rest");
    EXPECT_FALSE(unit.state.step());
    Routine broken = unit.Broken();
    EXPECT_THROW(broken.step(), RangeError);
    EXPECT_TRUE(broken.isFinished());
}

} // namespace
} // namespace engine
