#include "engine/core/World.h"

#include <algorithm>
#include <chrono>
#include <mutex>
#include <thread>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/Log.h"
#include "engine/core/StartRound.h"
#include "engine/core/Steps.h"
#include "engine/core/Task.h"

namespace engine {
namespace {

struct DelayedCall {
    Ref<Component> component;
    Name operation;
    double due;
    uint32_t number;
    bool inSteps;
};

struct DelayedEnd {
    Ref<Object> object;
    double due;
    bool inSteps;
};

struct Listener {
    int number;
    std::function<void(const std::string&)> heard;
};

using ObjectList = std::vector<Object*>;

struct State {
    bool running = true;
    bool quitting = false;
    bool paused = false, focused = true;

    // Clocks
    double gameNow = 0, realNow = 0;
    double stepNow = 0; // game time of the last physics step
    bool inStep = false;
    float frameLength = 0, realFrameLength = 0;
    float scale = 1, step = 0.02f;
    double stepsDue = 0;
    uint32_t frame = 0;
    int targetRate = 60;

    // Components with a hook, by age.
    std::vector<Component*> hooked[static_cast<int>(Hook::count)];
    std::vector<Component*> hookedInSteps[static_cast<int>(Hook::count)]; // hooks of a frame that run in steps
    std::unordered_set<const Object*> living; // objects that live in steps
    std::vector<Component*> toStart;

    ObjectList roots;
    ObjectList dead; // destroyed, to be freed at the end of the frame
    std::vector<Component*> removed; // removed without their object
    std::unordered_map<uint64_t, std::unique_ptr<ObjectList>> tagged; // by hash of the tag
    std::unordered_map<std::string, ObjectList> named;
    ObjectList unnamed; // not yet in the index by name

    std::vector<DelayedCall> calls;
    uint32_t lastCall = 0;
    std::vector<DelayedEnd> ends;
    std::vector<Listener> listeners;
    int lastListener = 0;
};

State& state() {
    static auto* one = new State;
    return *one;
}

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

// Logs an exception of a hook and continues.
template <class F>
void guarded(const Component& component, const char* hook, F&& call) {
    try {
        call();
    } catch (...) {
        log::exception(format("{0} of {1} on \"{2}\"", hook, component.className(), component.object().name()));
    }
}

template <class F>
void guarded(const char* where, F&& call) {
    try {
        call();
    } catch (...) {
        log::exception(where);
    }
}

// Lists by age are sorted by id.
template <class T>
auto placeAfter(const std::vector<T*>& sorted, uint32_t id) {
    return std::upper_bound(sorted.begin(), sorted.end(), id, [](uint32_t id, T* entry) { return id < entry->id(); });
}
template <class T>
void addSorted(std::vector<T*>& list, T& entry) {
    list.insert(placeAfter(list, entry.id()), &entry);
}
void removeSorted(ObjectList& list, Object& object) { list.erase(placeAfter(list, object.id()) - 1); }

// The lists behind componentsOf. They outlive World::reset because callers keep references to them.
struct ClassList {
    std::vector<Component*> components; // by age
    bool (*isOfClass)(Component&);
};
std::vector<std::unique_ptr<ClassList>>& classLists() {
    static auto* lists = new std::vector<std::unique_ptr<ClassList>>;
    return *lists;
}

// The lists that contain components of this class. The result is cached.
const std::vector<ClassList*>& listsFor(Component& component) {
    struct Known {
        size_t checked = 0; // number of class lists that were checked
        std::vector<ClassList*> lists;
    };
    static auto* all = new std::vector<Known>;
    uint32_t kind = component.kind().index;
    if (kind >= all->size()) all->resize(kind + 16);
    Known& known = (*all)[kind];
    for (; known.checked < classLists().size(); known.checked++)
        if (ClassList* list = classLists()[known.checked].get(); list->isOfClass(component))
            known.lists.push_back(list);
    return known.lists;
}

void runTurn(World::Turn turn) {
    for (auto* system : turns(turn)) guarded("An engine system", system);
}

} // namespace

// ---- Clocks ----

float gameTime() { return static_cast<float>(state().gameNow); }
float frameTime() { return state().frameLength; }
float realTime() { return static_cast<float>(state().realNow); }
float realFrameTime() { return state().realFrameLength; }
uint32_t frameNumber() { return state().frame; }
double gameTimeExact() { return state().gameNow; }
double realTimeExact() { return state().realNow; }
double stepTimeExact() { return state().stepNow; }
float timeScale() { return state().scale; }
void setTimeScale(float scale) { state().scale = scale > 0 ? std::min(scale, 5.0f) : 0; }
float stepLength() { return state().step; }
void setStepLength(float seconds) { state().step = seconds > 0 ? seconds : 0; }
float stepShare() { return static_cast<float>(std::clamp(state().stepsDue, 0.0, 1.0)); }

// ---- The frame ----

void World::runHooks(Hook hook, void (*call)(Component&)) {
    const bool inSteps = state().inStep && hook != Hook::PhysicsStep;
    auto& list = (inSteps ? state().hookedInSteps : state().hooked)[static_cast<int>(hook)];
    size_t count = list.size(); // new components wait for onStarted
    for (size_t i = 0; i < count; i++) {
        if (!list[i]) continue; // lives in steps now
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
    for (startRound = 1; !state().toStart.empty(); startRound++) {
        auto batch = std::exchange(state().toStart, {});
        std::sort(batch.begin(), batch.end(), [](auto* a, auto* b) { return a->id() < b->id(); });
        for (Component* component : batch) {
            component->waiting_ = false;
            if (!component->live_ || component->started_) continue; // listed again when it is enabled
            component->started_ = true;
            if (component->kind().has(Hook::Started)) guarded(*component, "onStarted", [&] { component->onStarted(); });
        }
    }
    startRound = 0;
}

// Calls them one by one by due time, as each may cancel others. Calls that they add wait for a later frame.
void World::fireDelayedCalls() {
    State& s = state();
    const bool inSteps = s.inStep;
    if (s.frameLength <= 0 || (s.calls.empty() && s.ends.empty())) return;
    for (uint32_t last = s.lastCall;;) {
        auto next = s.calls.end();
        for (auto call = s.calls.begin(); call != s.calls.end(); ++call)
            if (call->inSteps == inSteps && call->due <= s.gameNow && call->number <= last &&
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
    std::vector<Ref<Object>> ending;
    std::erase_if(s.ends, [&](DelayedEnd& end) {
        if (end.inSteps != inSteps || end.due > s.gameNow) return false;
        ending.push_back(end.object);
        return true;
    });
    for (auto& object : ending)
        if (object) object->destroy();
}

// While it exists, the clocks show the time of the next physics step.
class StepClock {
public:
    StepClock() : frameNow(state().gameNow), frameLength(state().frameLength) {
        State& s = state();
        s.stepsDue -= 1;
        s.stepNow += s.step;
        s.gameNow = s.stepNow;
        s.frameLength = s.step;
        s.inStep = true;
    }
    ~StepClock() {
        State& s = state();
        s.inStep = false;
        s.gameNow = frameNow;
        s.frameLength = frameLength;
    }
    StepClock(const StepClock&) = delete;

private:
    double frameNow;
    float frameLength;
};

// Adds the steps that are due in a frame. Returns true if some are left out because there are too many.
static bool countSteps(double length, double counted) {
    State& s = state();
    if (s.frameLength <= 0 || s.step <= 0) return false;
    const double due = length / s.step, most = 50 * counted * std::max(1.0f, s.scale);
    s.stepsDue += std::min(due, most);
    return due > most + clockRounding;
}

// A changed speed or dropped steps part the two clocks. The one of frames follows, unless steps were left out.
static void matchClocks(double length, bool isLimited) {
    State& s = state();
    if (s.frameLength <= 0 || s.step <= 0) return;
    const double now = s.stepNow + s.stepsDue * s.step;
    if (isLimited) s.stepNow = std::max(s.stepNow, s.gameNow - s.stepsDue * s.step);
    else if (std::abs(now - s.gameNow) > clockRounding) s.gameNow = std::max(now, s.gameNow - length);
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
    s.frame++;
    Tasks::beginFrame();
    s.realNow += real;
    s.realFrameLength = static_cast<float>(counted);
    const double length = counted * s.scale;
    s.frameLength = static_cast<float>(length);
    s.gameNow += length;
    runTurn(Turn::Input);
    startPending();

    const bool isLimited = countSteps(length, counted);
    while (s.stepsDue >= 1 - clockRounding) {
        if (s.step <= 0 || s.scale <= 0) { // paused by a step: the remaining steps are dropped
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
        startPending(); // in the step that made them, whether a frame ends here or not
        runTurn(Turn::AfterStep);
    }
    matchClocks(length, isLimited);

    runHooks(Hook::Frame, [](Component& c) { c.onFrame(); });
    Tasks::resumeFrame();
    fireDelayedCalls();
    runHooks(Hook::Animate, [](Component& c) { c.onAnimate(); });
    startPending();
    runHooks(Hook::LateFrame, [](Component& c) { c.onLateFrame(); });
    startPending(); // components made by late hooks start before they are drawn
    runTurn(Turn::Layout);
    if (!s.paused) runTurn(Turn::Draw); // nobody sees a minimised window
    Tasks::resumeFrameEnd();

    free();
    callPosted();
}

void World::frame(double realSeconds) { step(realSeconds, realSeconds); }

void World::run(double frames, double eachSeconds) {
    for (int i = 0; i < frames; i++) frame(eachSeconds);
}

// A window in the background gets few frames, but no fewer than the longest frame allows: the game goes on at its pace.
static constexpr int backgroundRate = 15;

void World::measuredFrame() {
    using Clock = std::chrono::steady_clock;
    static Clock::time_point last = Clock::now();
    const State& s = state();
    const int rate = s.focused && !s.paused ? s.targetRate : std::min(s.targetRate, backgroundRate);
    auto earliest = last + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(1.0 / rate));
    std::this_thread::sleep_until(earliest);
    auto now = Clock::now();
    double real = std::chrono::duration<double>(now - last).count();
    last = now;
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
    free(); // created by the functions above
    state() = State();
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
    for (int round = 0; round < 2; round++) // twice, as the last hooks can make new objects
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

// ---- Making and waking ----

Object& World::make(std::string name, Object* parent) {
    if (!state().running) throw Error("No object can be made because the application is quitting");
    auto* object = new Object(std::move(name));
    if (parent) {
        object->inert_ = parent->inert_;
        object->parent_ = parent;
        parent->children_.push_back(object);
    } else {
        state().roots.push_back(object);
    }
    if (!object->inert_) {
        state().unnamed.push_back(object);
        object->active_ = !parent || parent->active_;
    }
    return *object;
}

Object& World::makeTemplate(std::string name, Object* parent) {
    if (parent) return make(std::move(name), parent);
    auto* object = new Object(std::move(name));
    object->inert_ = true;
    return *object;
}

void World::wake(Object& built, Object* parent) {
    if (!state().running) throw Error("No object can be made because the application is quitting");
    if (!built.inert_) throw ArgumentError("\"" + built.name() + "\" is not a template");
    if (parent) {
        built.parent_ = parent;
        parent->children_.push_back(&built);
    } else {
        state().roots.push_back(&built);
    }
    built.transform_.changed();
    if (parent && parent->inert_) return;
    enrollBelow(built);
    if (built.shown_ && (!parent || parent->active_)) activate({&built});
}

void World::wake(const std::vector<Object*>& built) {
    if (!state().running) throw Error("No object can be made because the application is quitting");
    std::vector<Object*> shown;
    for (Object* object : built) {
        state().roots.push_back(object);
        enrollBelow(*object);
        if (object->shown_) shown.push_back(object);
    }
    activate(shown);
}

void World::enroll(Component& component) {
    for (Hook hook : {Hook::PhysicsStep, Hook::Frame, Hook::Animate, Hook::LateFrame, Hook::SceneLoaded, Hook::Paused,
                      Hook::Focused})
        if (component.kind().has(hook)) {
            const bool isOfFrames = hook == Hook::Frame || hook == Hook::Animate || hook == Hook::LateFrame;
            auto& lists = isOfFrames && livesInSteps(component.object()) ? state().hookedInSteps : state().hooked;
            lists[static_cast<int>(hook)].push_back(&component);
        }
    for (ClassList* list : listsFor(component)) addSorted(list->components, component);
}

bool livesInSteps(const Object& object) { return state().living.contains(&object); }

void liveInSteps(Object& object) {
    State& s = state();
    if (object.isTemplate() || !s.living.insert(&object).second) return;
    for (Component& component : object.components())
        for (Hook hook : {Hook::Frame, Hook::Animate, Hook::LateFrame}) {
            if (!component.kind().has(hook)) continue;
            auto& frames = s.hooked[static_cast<int>(hook)];
            auto place = std::find(frames.rbegin(), frames.rend(), &component);
            if (place != frames.rend()) *place = nullptr; // the list may be in use
            s.hookedInSteps[static_cast<int>(hook)].push_back(&component);
        }
}

void World::enrollBelow(Object& object) {
    object.inert_ = false;
    state().unnamed.push_back(&object);
    if (!object.tag_.empty()) {
        Name tag = std::exchange(object.tag_, Name());
        object.setTag(tag);
    }
    for (Component* component : object.components_) enroll(*component);
    for (Object* child : object.children_) enrollBelow(*child);
}

// All onCreated calls come before the first onEnabled call, which can rely on the other components.
void World::activate(const std::vector<Object*>& from) {
    std::vector<Component*> woken;
    auto mark = [&](auto& self, Object& object) -> void {
        object.active_ = true;
        woken.insert(woken.end(), object.components_.begin(), object.components_.end());
        for (Object* child : object.children_)
            if (child->shown_ && !child->dying_) self(self, *child);
    };
    for (Object* object : from) mark(mark, *object);
    for (Component* component : woken) {
        if (component->created_ || component->dying_ || !component->object_->active_) continue;
        component->created_ = true;
        if (component->kind().has(Hook::Created)) guarded(*component, "onCreated", [&] { component->onCreated(); });
    }
    for (Component* component : woken) component->refresh();
}

void World::deactivate(Object& from) {
    std::vector<Component*> resting;
    auto mark = [&](auto& self, Object& object) -> void {
        object.active_ = false;
        resting.insert(resting.end(), object.components_.begin(), object.components_.end());
        for (Object* child : object.children_)
            if (child->active_) self(self, *child);
    };
    mark(mark, from);
    for (Component* component : resting) component->refresh();
    for (Component* component : resting)
        if (!component->object_->active_) Tasks::stopAll(*component);
}

void Component::refresh() {
    bool live = created_ && enabled_ && !dying_ && object_->active_;
    if (live == live_) return;
    live_ = live;
    if (!live) {
        if (kind().has(Hook::Disabled)) guarded(*this, "onDisabled", [&] { onDisabled(); });
        return;
    }
    if (!started_ && !waiting_) {
        waiting_ = true;
        state().toStart.push_back(this);
    }
    if (kind().has(Hook::Enabled)) guarded(*this, "onEnabled", [&] { onEnabled(); });
}

// ---- Destroying ----

void World::markDying(Object& object) {
    std::vector<Component*> busy;
    auto mark = [&](auto& self, Object& o) -> void {
        o.dying_ = true;
        o.setGone(true);
        for (Component* component : o.components_) {
            component->dying_ = true;
            component->setGone(true);
            if (component->running_ || component->operations_) busy.push_back(component);
        }
        for (Object* child : o.children_) self(self, *child);
    };
    mark(mark, object);
    for (Component* component : busy) Tasks::stopOperations(*component); // they run guards, which may do anything
}

void World::destroy(Object& object, bool now) {
    if (!std::exchange(object.listed_, true)) {
        state().dead.push_back(&object);
        if (object.parent_) object.parent_->leaving_++;
        else removeRoot(object);
    }
    if (!std::exchange(object.dying_, true)) { // does nothing if onDisabled calls destroy again
        if (object.active_) deactivate(object);
        markDying(object);
    }
    if (now) finish(object);
}

// Calls onDestroyed where it was not called yet. Meanwhile references within the dying tree work again. Objects that
// the hooks add to the tree are destroyed with it.
void World::finish(Object& object) {
    for (;;) {
        markDying(object);
        ObjectList tree;
        std::vector<Component*> last;
        auto collect = [&](auto& self, Object& o) -> void {
            tree.push_back(&o);
            for (Component* component : o.components_)
                if (!component->destroyed_) last.push_back(component);
            for (Object* child : o.children_) self(self, *child);
        };
        collect(collect, object);
        if (last.empty()) return;
        for (Object* o : tree) o->setGone(false);
        for (Component* component : last) component->setGone(false);
        for (Component* component : last) component->refresh(); // onDisabled comes before all onDestroyed calls
        for (Component* component : last) {
            if (std::exchange(component->destroyed_, true)) continue;
            if (component->created_ && component->kind().has(Hook::Destroyed))
                guarded(*component, "onDestroyed", [&] { component->onDestroyed(); });
        }
    }
}

void Component::remove() {
    if (dying_) return;
    dying_ = true;
    refresh();
    setGone(true);
    Tasks::stopOperations(*this);
    if (!std::exchange(destroyed_, true) && created_ && kind().has(Hook::Destroyed))
        guarded(*this, "onDestroyed", [&] { onDestroyed(); });
    state().removed.push_back(this);
}

void World::free() {
    State& s = state();
    if (s.dead.empty() && s.removed.empty()) return;
    for (size_t i = 0; i < s.dead.size(); i++) finish(*s.dead[i]);

    for (auto* lists : {&s.hooked, &s.hookedInSteps})
        for (auto& list : *lists) std::erase_if(list, [](Component* c) { return !c || c->dying_; });
    for (auto& list : classLists()) std::erase_if(list->components, [](Component* c) { return c->dying_; });
    std::erase_if(s.toStart, [](Component* c) { return c->dying_; });
    std::erase_if(s.unnamed, [](Object* o) { return o->dying_; });
    std::erase_if(s.calls, [](DelayedCall& call) { return !call.component; });

    for (Component* component : std::exchange(s.removed, {})) {
        std::erase(component->object_->components_, component);
        delete component;
    }
    auto dead = std::exchange(s.dead, {});
    for (Object* object : dead)
        if (Object* parent = object->parent_; parent && std::exchange(parent->leaving_, 0) > 0)
            std::erase_if(parent->children_, [](Object* child) { return child->listed_; });
    for (Object* object : dead) delete object;
}

Object::Object(std::string name) : name_(std::move(name)), transform_(*this) {}

Object::~Object() {
    state().living.erase(this);
    if (!inert_) {
        if (!tag_.empty()) removeSorted(*state().tagged[tag_.hash()], *this);
        if (named_) removeSorted(state().named[name_], *this);
    }
    for (Component* component : components_) delete component;
    for (Object* child : children_) delete child;
}

void Object::destroy() { World::destroy(*this, false); }
void Object::destroyNow() { World::destroy(*this, true); }
void Object::destroyAfter(float seconds) {
    state().ends.push_back({this, state().gameNow + std::max(seconds, 0.0f), state().inStep});
}

void Object::keep() {
    if (parent_) log::warning("\"{0}\" cannot be kept because it is not a root object", name_);
    else kept_ = true;
}

// ---- Delayed calls ----

void Component::callLater(Name operation, float seconds) {
    const bool inSteps = livesInSteps(*object_);
    const double now = inSteps ? state().stepNow : state().gameNow;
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

// ---- Names and tags ----

void Object::setName(std::string name) {
    if (name == name_) return;
    if (named_) {
        removeSorted(state().named[name_], *this);
        named_ = false;
        state().unnamed.push_back(this);
    }
    name_ = std::move(name);
}

void Object::setTag(Name tag) {
    if (tag == tag_) return;
    if (!inert_) {
        if (!tag_.empty()) removeSorted(*state().tagged[tag_.hash()], *this);
        if (!tag.empty()) {
            auto& list = state().tagged[tag.hash()];
            if (!list) list = std::make_unique<ObjectList>();
            addSorted(*list, *this);
        }
    }
    tag_ = tag;
}

AgeWalk<Object> objectsWithTag(Name tag) {
    auto at = state().tagged.find(tag.hash());
    return AgeWalk<Object>(at == state().tagged.end() ? nullptr : at->second.get());
}

const std::vector<Component*>& detail::listOfClass(bool (*isOfClass)(Component&)) {
    ClassList& list = *classLists().emplace_back(std::make_unique<ClassList>());
    list.isOfClass = isOfClass;
    auto search = [&](auto& self, Object& object) -> void {
        for (Component& component : object.components())
            if (isOfClass(component)) addSorted(list.components, component);
        for (Object& child : object.children()) self(self, child);
    };
    for (Object* root : state().roots) search(search, *root);
    return list.components;
}

std::string World::holderOf(const void* address) {
    std::string holder;
    ObjectList all = state().roots;
    all.insert(all.end(), state().dead.begin(), state().dead.end());
    auto search = [&](auto& self, const Object& object) -> void {
        for (Component* component : object.components_) {
            auto offset = static_cast<const char*>(address) - reinterpret_cast<const char*>(component);
            if (offset < 0 || offset >= static_cast<std::ptrdiff_t>(component->kind().size)) continue;
            holder = component->className();
            if (const ClassInfo* info = component->kind().info)
                for (const Field& field : info->fields())
                    if (offset >= field.offset && offset < field.offset + field.type->size)
                        holder += "." + std::string(field.name.text());
            holder += " on \"" + object.path() + "\"";
        }
        for (const Object* child : object.children_) self(self, *child);
    };
    for (const Object* object : all) search(search, *object);
    return holder;
}

Object* objectWithTag(Name tag) {
    for (Object& object : objectsWithTag(tag)) return &object;
    return nullptr;
}

const std::vector<Object*>& World::objectsNamed(std::string_view name) {
    State& s = state();
    for (Object* object : std::exchange(s.unnamed, {})) {
        object->named_ = true;
        addSorted(s.named[object->name_], *object);
    }
    static const ObjectList none;
    auto at = s.named.find(std::string(name));
    return at == s.named.end() ? none : at->second;
}

void World::addRoot(Object& object) { state().roots.push_back(&object); }
void World::removeRoot(Object& object) { std::erase(state().roots, &object); }

Object* findObject(std::string_view name, const Object* except) {
    for (Object* object : World::objectsNamed(name))
        if (object->isActive() && object != except) return object;
    return nullptr;
}

std::vector<Object*> findObjects(std::string_view name) {
    ObjectList found;
    for (Object* object : World::objectsNamed(name))
        if (object->isActive()) found.push_back(object);
    return found;
}

Object* findPath(std::string_view path) {
    while (path.ends_with('/')) path.remove_suffix(1);
    size_t end = path.find('/');
    Object* first = findObject(path.substr(0, end));
    return first && end != std::string_view::npos ? first->findPath(path.substr(end + 1)) : first;
}

std::vector<Object*> rootObjects() {
    ObjectList roots;
    for (bool kept : {false, true})
        for (Object* root : state().roots)
            if (root->isKept() == kept && !root->isGone()) roots.push_back(root);
    return roots;
}

std::vector<Object*> activeObjects() {
    ObjectList all;
    auto add = [&](auto& self, Object& object) -> void {
        all.push_back(&object);
        for (Object& child : object.children())
            if (child.isActive()) self(self, child);
    };
    for (Object* root : rootObjects())
        if (root->isActive()) add(add, *root);
    return all;
}

static std::vector<std::string>& layers() {
    static std::vector<std::string> names{"Default"};
    return names;
}

int layerNumber(std::string_view name) {
    auto& names = layers();
    auto at = std::find(names.begin(), names.end(), name);
    if (at != names.end()) return static_cast<int>(at - names.begin());
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

std::string layerName(int layer) {
    auto& names = layers();
    return layer >= 0 && layer < static_cast<int>(names.size()) ? names[static_cast<size_t>(layer)] : std::string();
}

} // namespace engine
