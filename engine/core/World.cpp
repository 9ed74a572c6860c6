#include "engine/core/World.h"

#include <algorithm>
#include <mutex>
#include <thread>

#include "engine/core/FramePace.h"
#include "engine/core/StartPass.h"
#include "engine/core/Steps.h"
#include "engine/core/Task.h"
#include "engine/core/WorldState.h"

namespace engine {

using namespace inner;
using detail::clocks;

namespace {

std::vector<void (*)()>& turns(World::Turn turn) {
    static std::vector<void (*)()> lists[static_cast<int>(World::Turn::Count)];
    return lists[static_cast<int>(turn)];
}
std::vector<void (*)()>& resets() {
    static std::vector<void (*)()> list;
    return list;
}

std::mutex postedLock;
std::vector<std::function<void()>> posted;

void runTurn(World::Turn turn) {
    for (auto* system : turns(turn)) guarded("An engine system", system);
}

} // namespace

// ---- Clocks ----

float timeScale() { return state().scale; }
void setTimeScale(float scale) { state().scale = scale > 0 ? std::min(scale, 5.0f) : 0; }
void setStepLength(float seconds) { clocks.stepLength = seconds > 0 ? seconds : 0; }
float stepShare() { return static_cast<float>(std::clamp(state().stepsDue, 0.0, 1.0)); }

// ---- The frame ----

void World::runHooks(Hook hook, void (*call)(Component&)) {
    const bool inSteps = state().inStep && hook != Hook::PhysicsStep;
    auto& list = (inSteps ? state().hookedInSteps : state().hooked)[static_cast<int>(hook)];
    size_t count = list.size(); // components that are added meanwhile are left out: they have not started yet
    for (size_t i = 0; i < count; i++) {
        if (!list[i]) continue; // liveInSteps has removed it
        Component& component = *list[i];
        if (!component.runs()) continue;
        try {
            call(component);
        } catch (...) {
            log::exception(format("{0} on \"{1}\"", component.className(), component.object().name()));
        }
    }
}

void World::startPending() {
    for (startPass = 1; !state().toStart.empty(); startPass++) {
        auto batch = std::exchange(state().toStart, {});
        std::sort(batch.begin(), batch.end(), [](auto* a, auto* b) { return a->id() < b->id(); });
        for (Component* component : batch) {
            component->waiting_ = false;
            // An inactive component is skipped: refresh() adds it to the list again when it becomes active.
            if (!component->live_ || component->started_) continue;
            component->started_ = true;
            if (component->kind().has(Hook::Started)) guarded(*component, "onStarted", [&] { component->onStarted(); });
        }
    }
    startPass = 0;
}

// Makes the delayed calls that are due, the earliest first. Searches the list again after each call, as a call can
// cancel others. New calls wait for a later frame. Then destroys the objects whose destroyAfter is due.
void World::fireDelayedCalls() {
    State& s = state();
    const bool inSteps = s.inStep;
    if (clocks.frameLength <= 0 || (s.calls.empty() && s.destructions.empty())) return;
    for (uint32_t last = s.lastCall;;) {
        auto next = s.calls.end();
        for (auto call = s.calls.begin(); call != s.calls.end(); ++call)
            if (call->inSteps == inSteps && call->due <= clocks.game && call->number <= last &&
                (next == s.calls.end() || call->due < next->due))
                next = call;
        if (next == s.calls.end()) break;
        DelayedCall call = *next;
        s.calls.erase(next);
        Component* component = call.component.get();
        if (!component) continue;
        guarded(*component, "A delayed call", [&] {
            bool known = false;
            if (!component->call(call.operation, {}, known))
                log::error("{0} has no operation \"{1}\" for a delayed call", component->className(),
                           call.operation.text());
        });
    }
    std::vector<Ref<Object>> due;
    std::erase_if(s.destructions, [&](DelayedDestruction& each) {
        if (each.inSteps != inSteps || each.due > clocks.game) return false;
        due.push_back(each.object);
        return true;
    });
    for (auto& object : due)
        if (object) object->destroy();
}

// While a StepClock exists, the clocks show the time of the physics step that is running.
class StepClock {
public:
    StepClock() : frameNow(clocks.game), frameLength(clocks.frameLength) {
        State& s = state();
        s.stepsDue -= 1;
        clocks.step += clocks.stepLength;
        clocks.game = clocks.step;
        clocks.frameLength = clocks.stepLength;
        s.inStep = true;
    }
    ~StepClock() {
        State& s = state();
        s.inStep = false;
        clocks.game = frameNow;
        clocks.frameLength = frameLength;
    }
    StepClock(const StepClock&) = delete;

private:
    double frameNow;
    float frameLength;
};

// Adds the physics steps of this frame to `stepsDue`, at most 50 per second (more if the time scale is above 1).
// Returns true if this limit has left out steps.
static bool countSteps(double length, double counted) {
    State& s = state();
    if (clocks.frameLength <= 0 || clocks.stepLength <= 0) return false;
    const double due = length / clocks.stepLength, limit = 50 * counted * std::max(1.0f, s.scale);
    s.stepsDue += std::min(due, limit);
    return due > limit + clockRounding;
}

// Game time and the clock of the physics steps must agree. If countSteps has left out steps, sets the clock of the
// steps forward. Otherwise corrects game time, for example after a change of the step length.
static void matchClocks(double length, bool areStepsLeftOut) {
    State& s = state();
    if (clocks.frameLength <= 0 || clocks.stepLength <= 0) return;
    const double now = clocks.step + s.stepsDue * clocks.stepLength;
    if (areStepsLeftOut) clocks.step = std::max(clocks.step, clocks.game - s.stepsDue * clocks.stepLength);
    else if (std::abs(now - clocks.game) > clockRounding) clocks.game = std::max(now, clocks.game - length);
}

static void callPosted() {
    std::vector<std::function<void()>> between;
    {
        std::lock_guard lock(postedLock);
        between.swap(posted);
    }
    for (auto& f : between) guarded("A posted function", f);
}

void World::step(double real, double counted) {
    State& s = state();
    log::deliverLogFromThreads();
    clocks.frame++;
    Tasks::beginFrame();
    clocks.real += real;
    clocks.realFrameLength = static_cast<float>(counted);
    const double length = counted * s.scale;
    clocks.frameLength = static_cast<float>(length);
    clocks.game += length;
    s.sinceClose += counted;
    runTurn(Turn::Input);
    startPending();

    const bool areStepsLeftOut = countSteps(length, counted);
    while (s.stepsDue >= 1 - clockRounding) {
        if (clocks.stepLength <= 0 || s.scale <= 0) { // the time was stopped meanwhile: the remaining steps are dropped
            s.stepsDue = 0;
            break;
        }
        const StepClock clock;
        Tasks::beginStep();
        runTurn(Turn::BeforeStep);
        runHooks(Hook::PhysicsStep, [](Component& c) { c.onPhysicsStep(); });
        runTurn(Turn::Contacts);
        runHooks(Hook::Frame, [](Component& c) { c.onFrame(); });
        Tasks::resumeStep();
        fireDelayedCalls();
        runHooks(Hook::Animate, [](Component& c) { c.onAnimate(); });
        runHooks(Hook::LateFrame, [](Component& c) { c.onLateFrame(); });
        startPending(); // new components start in this step, so that the result does not depend on the frame rate
        runTurn(Turn::AfterStep);
    }
    matchClocks(length, areStepsLeftOut);

    runHooks(Hook::Frame, [](Component& c) { c.onFrame(); });
    Tasks::resumeFrame();
    fireDelayedCalls();
    runHooks(Hook::Animate, [](Component& c) { c.onAnimate(); });
    startPending();
    runHooks(Hook::LateFrame, [](Component& c) { c.onLateFrame(); });
    startPending(); // components made by late hooks start before they are drawn
    runTurn(Turn::Layout);
    if (!s.paused) runTurn(Turn::Draw); // `paused` means that the window is minimised
    Tasks::resumeFrameEnd();

    free();
    callPosted();
}

void World::frame(double realSeconds) { step(realSeconds, realSeconds); }

void World::run(double frames, double eachSeconds) {
    for (int i = 0; i < frames; i++) frame(eachSeconds);
}

// Frames per second while the window is minimised or without focus. Below 10, the game would run slower, since a frame
// counts for at most 0.1 s.
static constexpr int backgroundRate = 15;

void World::measuredFrame() {
    static FramePace pace;
    const State& s = state();
    const int rate = s.focused && !s.paused ? s.targetRate : std::min(s.targetRate, backgroundRate);
    std::this_thread::sleep_until(pace.next(rate));
    const double real = pace.begin(FramePace::Clock::now());
    step(real, std::min(real, 0.1));
}

void World::setTargetFrameRate(int rate) { state().targetRate = std::clamp(rate, 1, 240); }
int World::targetFrameRate() { return state().targetRate; }

void World::post(std::function<void()> f) {
    std::lock_guard lock(postedLock);
    posted.push_back(std::move(f));
}

void World::addTurn(Turn turn, void (*system)()) { turns(turn).push_back(system); }
void World::addReset(void (*forget)()) { resets().push_back(forget); }

// ---- The application ----

bool World::isRunning() { return state().running; }
void World::quit() { state().quitting = true; }
bool World::wantsToQuit() { return state().quitting; }

void World::shutDown() {
    State& s = state();
    s.quitting = true;
    s.running = false;
    while (!s.roots.empty()) destroy(*s.roots.front(), true);
    Tasks::stopEverything();
    free();
    runTurn(Turn::Save);
}

void World::reset() {
    shutDown();
    for (auto* forget : resets()) forget();
    {
        std::lock_guard lock(postedLock);
        posted.clear();
    }
    free(); // frees objects that the `forget` functions have destroyed, for example those of an unfinished scene
    state() = State();
    clocks = {};
}

void World::setPaused(bool paused) {
    if (std::exchange(state().paused, paused) == paused) return;
    auto& list = state().hooked[static_cast<int>(Hook::Paused)];
    for (size_t i = 0, count = list.size(); i < count; i++)
        if (Component* c = list[i]; c->live_) guarded(*c, "onPaused", [&] { c->onPaused(paused); });
    if (paused) runTurn(Turn::Save);
}

void World::setFocused(bool focused) {
    if (std::exchange(state().focused, focused) == focused) return;
    auto& list = state().hooked[static_cast<int>(Hook::Focused)];
    for (size_t i = 0, count = list.size(); i < count; i++)
        if (Component* c = list[i]; c->live_) guarded(*c, "onFocused", [&] { c->onFocused(focused); });
}

int World::onSceneLoaded(std::function<void(const std::string&)> listener) {
    state().listeners.push_back({++state().lastListener, std::move(listener)});
    return state().lastListener;
}

void World::removeListener(int number) {
    std::erase_if(state().listeners, [&](Listener& l) { return l.number == number; });
}

void World::clearScene() {
    for (int pass = 0; pass < 2; pass++) // twice, as onDestroyed can make new objects
        for (Object* root : ObjectList(state().roots))
            if (!root->kept_ && !root->parent_) destroy(*root, true);
}

void World::announceScene(const std::string& name) {
    for (Listener& listener : std::vector<Listener>(state().listeners))
        guarded("A scene listener", [&] { listener.heard(name); });
    auto& list = state().hooked[static_cast<int>(Hook::SceneLoaded)];
    for (size_t i = 0, count = list.size(); i < count; i++)
        if (Component* c = list[i]; c->live_) guarded(*c, "onSceneLoaded", [&] { c->onSceneLoaded(name); });
}

// ---- Delayed calls ----

void Component::callLater(Name operation, float seconds) {
    const bool inSteps = livesInSteps(*object_);
    const double now = inSteps ? clocks.step : clocks.game;
    state().calls.push_back(
        {this, operation, now + std::max(seconds, 0.0f) - clockRounding, ++state().lastCall, inSteps});
}
void Component::cancelCalls(Name operation) {
    std::erase_if(state().calls,
                  [&](DelayedCall& call) { return call.component == this && call.operation == operation; });
}
void Component::cancelCalls() {
    std::erase_if(state().calls, [&](DelayedCall& call) { return call.component == this; });
}
bool Component::isCallPending(Name operation) const {
    return std::any_of(state().calls.begin(), state().calls.end(),
                       [&](DelayedCall& call) { return call.component == this && call.operation == operation; });
}
bool Component::isCallPending() const {
    return std::any_of(state().calls.begin(), state().calls.end(),
                       [&](DelayedCall& call) { return call.component == this; });
}

} // namespace engine
