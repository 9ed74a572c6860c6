// Measures how many times longer the engine's core takes than plain C++. These ratios hardly depend on the machine.
#include <algorithm>
#include <chrono>
#include <coroutine>
#include <cstdio>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Task.h"
#include "engine/core/World.h"

using namespace engine;

// Uses the steady clock, because a change of the system time would distort the result.
static double timeOf(const std::function<void()>& work) {
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Cleared by any ratio above its limit and never set again; main() turns it into the exit code.
static bool allWithin = true;

// Runs both functions in turn, and prints the median of the ratios of their times.
static void compare(const char* what, double limit, const std::function<void()>& ours,
                    const std::function<void()>& plain) {
    // One run of each is not measured, so that first allocations and cold caches do not count.
    ours();
    plain();
    std::vector<double> ratios;
    for (int i = 0; i < 41; i++) {
        // Both are measured right after each other, so a slow phase of the machine tends to affect
        // both and mostly cancels out in the ratio.
        double a = timeOf(ours), b = timeOf(plain);
        ratios.push_back(a / b);
    }
    // Sorts just enough to put the median of the 41 ratios at index 20, with 20 others on each
    // side. A few disturbed rounds hardly move it.
    std::nth_element(ratios.begin(), ratios.begin() + 20, ratios.end());
    bool within = ratios[20] <= limit;
    allWithin &= within;
    std::printf("%-52s %6.2f  (at most %g)%s\n", what, ratios[20], limit, within ? "" : "  TOO MUCH");
}

// ---- A frame hook, compared with a virtual call ----

class Ticker : public Component {
public:
    int64_t ticks = 0;
    void onFrame() override { ticks++; }
};

struct Plain {
    virtual ~Plain() = default;
    virtual void tick() = 0;
};
struct PlainTicker : Plain {
    int64_t ticks = 0;
    // The 16 bytes are the virtual table pointer and `ticks`, on a platform with 64-bit pointers.
    char padding[sizeof(Ticker) - 16] = {}; // makes a PlainTicker as large as a Ticker
    void tick() override { ticks++; }
};

// ---- A task that waits for each frame, compared with a bare coroutine ----

class Walker : public Component {
public:
    int64_t steps = 0;
    Task<> Walk() {
        for (;;) {
            steps++;
            co_await nextFrame();
        }
    }
};

// The least that a coroutine needs. It has no destructor, so whoever holds a Bare must call
// destroy() on its handle.
struct Bare {
    struct promise_type {
        Bare get_return_object() { return {std::coroutine_handle<promise_type>::from_promise(*this)}; }
        // The body does not begin before the first resume(), so creating a Bare does no step yet.
        std::suspend_always initial_suspend() { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() {}
    };
    std::coroutine_handle<promise_type> handle;
};
// Does the same work per resume as Walk(). It never returns, so its handle can be resumed any
// number of times, as long as `own` exists.
static Bare bareWalk(Walker& own) {
    for (;;) {
        own.steps++;
        co_await std::suspend_always();
    }
}

// ---- Messages ----

struct Blow {
    int damage = 1;
    float force = 2;
};
RECORD(Blow) { FIELDS(damage, force); }

class Target : public Component {
public:
    int64_t taken = 0;
    void OnHit(const Blow& blow) { taken += blow.damage; }
    void OnOther() {}
};
REGISTER(Target, Component) { OPERATIONS(OnHit, OnOther); }

// ---- Cloning ----

class Part : public Component {
public:
    int a = 1, b = 2, c = 3;
    float x = 1, y = 2, z = 3;
    // At 37 characters this is longer than the usual standard libraries store inside a string, so
    // each copy needs an allocation, as does the plain version.
    std::string text = "a label of some length, as labels are";
    Ref<Object> place;
};
REGISTER(Part, Component) { FIELDS(a, b, c, x, y, z, text, place); }

struct PlainPart {
    int a, b, c;
    float x, y, z;
    std::string text;
    void* place;
    // Never read, but it makes each allocation larger, and make_unique also sets it to zero.
    char padding[80];
};
struct PlainObject {
    std::string name;
    float place[10];
    std::vector<std::unique_ptr<PlainPart>> parts;
    std::vector<std::unique_ptr<PlainObject>> children;
    char padding[150];
};

// Returns the time of the first 1000 clones, divided by that of 1000 later ones. Only the first clones need new memory.
static double compareFirstClones(Object& root) {
    // One clone is the unit and its nine parts, so a round of 1000 clones makes 10,000 objects.
    // Each part refers to the root, so every clone has references to redirect.
    Object& source = World::makeTemplate("Unit");
    for (int i = 0; i < 9; i++) World::makeTemplate("Part", &source).add<Part>().place = source;
    auto cloneAll = [&] {
        for (int i = 0; i < 1000; i++) clone(source, root);
    };
    // `later` starts at one second as an upper bound and then keeps the fastest of the five
    // rounds.
    double first = timeOf(cloneAll), later = 1;
    for (int round = 0; round < 5; round++) {
        for (Object& child : root.children()) child.destroy();
        // The frame lets the destruction take effect, so that the next round can use the freed
        // memory again.
        World::frame(0);
        later = std::min(later, timeOf(cloneAll));
    }
    for (Object& child : root.children()) child.destroy();
    World::frame(0);
    std::printf("%g ms first, %g ms later\n", first * 1000, later * 1000);
    return first / later;
}

int main() {
    constexpr int many = 10000;
    Object& root = World::make("Root");
    // Must come before the other measurements. Memory freed by them could be used again, and the
    // first clones would no longer be the first.
    const double firstClones = compareFirstClones(root);

    std::vector<std::unique_ptr<Plain>> plains;
    for (int i = 0; i < many; i++) plains.push_back(std::make_unique<PlainTicker>());
    {
        Object& tickers = root.addChild("Tickers");
        for (int i = 0; i < many; i++) tickers.addChild("Ticker").add<Ticker>();
        // Gets the start of the new components out of the way before the measurement.
        World::frame(0);
        compare(
            "A frame hook, in virtual calls", 3, [] { World::frame(0); },
            [&] {
                for (auto& p : plains) p->tick();
            });
        // Otherwise these hooks would also run in the frames that are measured for the tasks
        // below.
        tickers.destroy();
        World::frame(0);
    }
    {
        // Bare coroutines get Walkers, too, so that both cases use the same memory.
        Object& walkers = root.addChild("Walkers");
        std::vector<Bare> bare;
        for (int i = 0; i < many; i++) {
            Walker& walker = walkers.addChild("Walker").add<Walker>();
            walker.start(walker.Walk());
            // This Walker only serves as the counter of the bare coroutine; no task is started on
            // it.
            bare.push_back(bareWalk(walkers.addChild("Bare").add<Walker>()));
        }
        compare(
            "Resuming a task, in bare resumes", 4, [] { World::frame(0); },
            [&] {
                for (auto& b : bare) b.handle.resume();
            });
        // The bodies never end by themselves, so their frames are freed here, while the Walkers
        // that they refer to still exist.
        for (auto& b : bare) b.handle.destroy();
        walkers.destroy();
        World::frame(0);
    }
    {
        Object& target = root.addChild("Target");
        // Three components with OnHit and three without it, so a message also has to pass over
        // some that do not take it.
        for (int i = 0; i < 3; i++) {
            target.add<Target>();
            target.add<Ticker>();
        }
        // One whole message is compared with one virtual call. The limit of 30 thus allows about
        // five calls for each of the six components.
        compare(
            "A message to six components, in virtual calls", 30,
            [&] {
                for (int i = 0; i < many; i++) target.send("OnHit", Blow{});
            },
            [&] {
                for (auto& p : plains) p->tick();
            });
    }
    {
        Object& source = World::makeTemplate("Source");
        // With the source itself that makes 50 objects, and with two parts on each of them 100
        // parts to copy.
        for (int i = 0; i < 49; i++) World::makeTemplate("Child", &source);
        for (Object& child : source.children())
            for (int i = 0; i < 2; i++) child.add<Part>().place = source;
        source.add<Part>();
        source.add<Part>();
        // Builds the same shape by hand: 50 objects with two filled parts each.
        auto build = [] {
            auto object = std::make_unique<PlainObject>();
            for (int i = 0; i < 49; i++) {
                auto child = std::make_unique<PlainObject>();
                child->name = "Child";
                object->children.push_back(std::move(child));
            }
            auto fill = [](PlainObject& o) {
                for (int i = 0; i < 2; i++) {
                    auto part = std::make_unique<PlainPart>();
                    part->a = 1, part->b = 2, part->c = 3, part->x = 1, part->y = 2, part->z = 3;
                    part->text = "a label of some length, as labels are";
                    part->place = &o;
                    o.parts.push_back(std::move(part));
                }
            };
            fill(*object);
            for (auto& child : object->children) fill(*child);
            return object;
        };
        // The copies are destroyed after the measurement.
        std::vector<std::unique_ptr<PlainObject>> made;
        std::vector<double> ratios;
        // Does not use compare(), because the copies have to be removed between the rounds,
        // outside of the measured time. Index 10 is the median of the 21 ratios.
        for (int round = 0; round < 21; round++) {
            double ours = timeOf([&] {
                // Hiding the copy is part of the measured time.
                for (int i = 0; i < 20; i++) clone(source, root).hide();
            });
            double plain = timeOf([&] {
                for (int i = 0; i < 20; i++) made.push_back(build());
            });
            ratios.push_back(ours / plain);
            made.clear();
            for (Object& child : root.children())
                if (child.name() == "Source(Clone)") child.destroy();
            // Carries out the destruction, so each round starts with the same number of objects.
            World::frame(0);
        }
        std::nth_element(ratios.begin(), ratios.begin() + 10, ratios.end());
        bool within = ratios[10] <= 5;
        allWithin &= within;
        std::printf("%-52s %6.2f  (at most 5)%s\n", "Cloning 50 objects, in plain structs made and filled", ratios[10],
                    within ? "" : "  TOO MUCH");
    }
    // Printed for information: this ratio has no limit and does not affect the exit code.
    std::printf("%-52s %6.2f\n", "The first 1000 clones, in later ones", firstClones);
    World::reset();
    return allWithin ? 0 : 1;
}
