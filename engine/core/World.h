#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace engine {

// The tree of objects and the loop that gives them life. There is one; it runs without a window too.
//
// A frame: clocks and input; started hooks; physics steps (hooks, contacts, tasks); frame hooks; tasks and delayed
// calls; animation; started and late hooks, layout, drawing, tasks that wait for the end; what was destroyed is freed.
class World {
public:
    static void frame(double realSeconds);   // a whole frame, stepped by hand, never cut
    static void measuredFrame();             // as long as it really took; more than 0.1 s counts as 0.1 s
    static void run(double frames, double eachSeconds = 1.0 / 60); // many frames, for tests

    static bool isRunning();  // false from the moment the application quits
    static void quit();       // after this frame
    static bool wantsToQuit();
    static void shutDown();   // everything is destroyed with its hooks; nothing new can be made
    static void reset();      // an empty world again, all clocks at 0, for the next test

    static void setPaused(bool paused); // components hear of changes alone: a window tells more often
    static void setFocused(bool focused);
    static void setTargetFrameRate(int framesPerSecond); // 20, 30 or 60; never exceeded by measuredFrame
    static int targetFrameRate();

    // Parts of the engine that take their turn in a frame: input, contacts, layout, drawing. Save comes when the
    // application pauses and when it ends.
    enum class Turn { Input, Contacts, Layout, Draw, Save, Count };
    static void addTurn(Turn turn, void (*system)());
    static void addReset(void (*forget)()); // called by reset(), for state that is not in the tree

    // Subscribers hear of every loaded scene after its created hooks and before its started hooks.
    static int onSceneLoaded(std::function<void(const std::string& scene)> listener);
    static void removeListener(int number);
    static void clearScene();                          // destroys at once all that is not kept
    static void announceScene(const std::string& name); // who fills the scene calls it at the end

    static Object& make(std::string name, Object* parent = nullptr);
    static Object& makeTemplate(std::string name, Object* parent = nullptr); // no part of any scene, no hooks
    static void wake(Object& built, Object* parent = nullptr); // a tree built as a template comes to life
    static void wake(const std::vector<Object*>& built);       // several at once, as a scene does

    static const std::vector<Object*>& objectsNamed(std::string_view name); // hidden ones too

    // Runs f on the main thread between two frames. May be called from any thread.
    static void post(std::function<void()> f);

private:
    friend class Object;
    friend class Component;
    friend struct Cloner;
    static void enroll(Component& component);
    static void enrollBelow(Object& object);
    static void activate(const std::vector<Object*>& from);
    static void deactivate(Object& from);
    static void destroy(Object& object, bool now);
    static void markDying(Object& object);
    static void finish(Object& object);
    static void free();
    static void step(double real, double counted);
    static void runHooks(Hook hook, void (*call)(Component&));
    static void startPending();
    static void fireDelayedCalls();
    static void addRoot(Object& object);
    static void removeRoot(Object& object);
};

// ---- Finding, among active objects, kept ones included, in one stable order ----

Object* findObject(std::string_view name, const Object* except = nullptr);
std::vector<Object*> findObjects(std::string_view name);
Object* findPath(std::string_view path); // the first part by name, the others as direct children, hidden ones too
Object* objectWithTag(Name tag);

// Walks all active objects with a tag, the oldest first; allocates nothing, and misses none when tags change meanwhile.
// What is made meanwhile is not met.
class TagWalk {
public:
    class Step {
    public:
        explicit Step(const std::vector<Object*>* list) : list(list), newest(HandleTable::lastId) { skip(); }
        Object& operator*() const { return *current; }
        Step& operator++() {
            bool unmoved = at < list->size() && (*list)[at] == current;
            at = unmoved ? at + 1 : placeAfter(*list, current->id());
            skip();
            return *this;
        }
        bool operator!=(std::nullptr_t) const { return current; }

    private:
        static size_t placeAfter(const std::vector<Object*>& sorted, uint32_t id);
        void skip() {
            while (list && at < list->size() && !(*list)[at]->isActive()) at++;
            current = list && at < list->size() && (*list)[at]->id() <= newest ? (*list)[at] : nullptr;
        }
        const std::vector<Object*>* list;
        size_t at = 0;
        uint32_t newest;
        Object* current;
    };
    explicit TagWalk(const std::vector<Object*>* list) : list(list) {}
    Step begin() const { return Step(list); }
    std::nullptr_t end() const { return nullptr; }

private:
    const std::vector<Object*>* list;
};
TagWalk objectsWithTag(Name tag);

std::vector<Object*> rootObjects(); // of the scene, then kept ones; hidden ones too
std::vector<Object*> activeObjects();

template <class T>
std::vector<T*> findAll() { // components of a kind on active objects, disabled ones too
    std::vector<T*> matches;
    for (Object* object : activeObjects())
        for (T* match : object->all<T>()) matches.push_back(match);
    return matches;
}
template <class T>
T* findAny() {
    auto all = findAll<T>();
    return all.empty() ? nullptr : all.front();
}

// Layers are numbers with names.
int layerNumber(std::string_view name); // a new name gets the next number
std::string layerName(int layer);

// ---- Cloning: the tree is copied with its current values, references inside it are bound to the copy ----

Object& clone(const Object& source); // at its own pose, without a parent
Object& clone(const Object& source, Vector3 position, Quaternion rotation = {}); // in the world
Object& clone(const Object& source, Object& parent); // with the source's local pose
Object& cloneBeside(const Object& source); // as last sibling: how every list makes its rows
Component& copyComponent(const Component& source, Object& to); // with all registered fields
Object& cloneTemplate(const Object& source, Object* parent); // stays a template, and keeps its name

} // namespace engine
