#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace engine {

// The tree of objects and the main loop. There is one world, with or without a window.
//
// Order within a frame: clocks and input; onStarted; physics steps (hooks, contacts, tasks); onFrame; tasks and delayed
// calls; animation; onStarted and onLateFrame; layout; drawing; tasks that wait for the end of the frame; destroyed
// objects are freed.
class World {
public:
    static void frame(double realSeconds); // runs one frame of this length
    static void measuredFrame(); // runs one frame; its length is the time since the previous frame, at most 0.1 s
    static void run(double frames, double eachSeconds = 1.0 / 60); // runs many frames, for tests

    static bool isRunning(); // false after shutDown
    static void quit(); // asks the main loop to end after this frame
    static bool wantsToQuit();
    static void shutDown(); // destroys everything; nothing can be made afterwards
    static void reset(); // makes an empty world with all clocks at 0, for the next test

    // setPaused and setFocused call onPaused and onFocused of all active components if the state changes.
    static void setPaused(bool paused);
    static void setFocused(bool focused);
    static void setTargetFrameRate(int framesPerSecond); // the maximum frame rate of the main loop, from 1 to 240
    static int targetFrameRate();

    // Points in a frame or physics step at which functions of other engine parts are called. Save is different: its
    // functions are called when the application is paused or ends.
    enum class Turn { Input, BeforeStep, Contacts, AfterStep, Layout, Draw, Save, Count };
    static void addTurn(Turn turn, void (*system)());
    static void addReset(void (*forget)()); // `forget` is called by reset(), to clear data outside the object tree

    // Listeners are called after onCreated and before onStarted of the new scene's components.
    static int onSceneLoaded(std::function<void(const std::string& scene)> listener);
    static void removeListener(int number);
    static void clearScene(); // destroys all objects except those that Object::keep() protects
    static void announceScene(const std::string& name); // calls the listeners, then onSceneLoaded of active components

    static Object& make(std::string name, Object* parent = nullptr);
    static Object& makeTemplate(std::string name, Object* parent = nullptr); // not part of a scene; no hooks are called
    static void wake(Object& built, Object* parent = nullptr); // moves a template tree into the scene
    static void wake(const std::vector<Object*>& built); // adds several trees at once, for example all of a new scene

    // Describes the field at an address for error messages, for example: Lamp.next on "Hall". Returns an empty text if
    // no component of the scene contains the address.
    static std::string holderOf(const void* address);

    static const std::vector<Object*>& objectsNamed(std::string_view name); // includes hidden objects

    // Calls f on the main thread between two frames. Can be called from any thread.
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

// ---- Finding active objects, kept ones included ----

Object* findObject(std::string_view name, const Object* except = nullptr);
std::vector<Object*> findObjects(std::string_view name);
Object* findPath(std::string_view path); // "Box/Title": finds an active Box, then its child Title, hidden or not
Object* objectWithTag(Name tag);

// Visits the active objects or components in a list, the oldest first, without allocating memory. The list may change
// during the loop: no entry is skipped or visited twice, and new ones are not visited.
template <class T, class Entry = T>
class AgeWalk {
public:
    using List = std::vector<Entry*>;

    class Step {
    public:
        explicit Step(const List* list) : list(list), newest(HandleTable::lastId) { skip(); }
        T& operator*() const { return static_cast<T&>(*current); }
        Step& operator++() {
            if (at < list->size() && (*list)[at] == current) at++;
            else at = placeAfter(*list, current->id());
            skip();
            return *this;
        }
        bool operator!=(std::nullptr_t) const { return current; }

    private:
        static size_t placeAfter(const List& list, uint32_t id) {
            auto older = [](uint32_t id, const Entry* entry) { return id < entry->id(); };
            return static_cast<size_t>(std::upper_bound(list.begin(), list.end(), id, older) - list.begin());
        }
        static bool isFound(const Object& object) { return object.isActive(); }
        static bool isFound(const Component& component) { return component.object().isActive() && !component.isGone(); }
        void skip() {
            while (list && at < list->size() && !isFound(*(*list)[at])) at++;
            current = list && at < list->size() && (*list)[at]->id() <= newest ? (*list)[at] : nullptr;
        }
        const List* list;
        size_t at = 0;
        uint32_t newest;
        Entry* current;
    };
    explicit AgeWalk(const List* list) : list(list) {}
    Step begin() const { return Step(list); }
    std::nullptr_t end() const { return nullptr; }

private:
    const List* list;
};

AgeWalk<Object> objectsWithTag(Name tag);

namespace detail {
// Returns all components of a class. The list is kept up to date from the first call on.
const std::vector<Component*>& listOfClass(bool (*isOfClass)(Component&));
} // namespace detail

// All components of a class on active objects, including derived classes and disabled components, the oldest first:
//     for (Unit& unit : componentsOf<Unit>()) unit.rest();
template <class T>
AgeWalk<T, Component> componentsOf() {
    static const auto& list = detail::listOfClass([](Component& c) { return detail::as<T>(c) != nullptr; });
    return AgeWalk<T, Component>(&list);
}

std::vector<Object*> rootObjects(); // root objects of the scene, then those that keep() protects; includes hidden ones
std::vector<Object*> activeObjects();

template <class T>
std::vector<T*> findAll() {
    std::vector<T*> matches;
    for (T& match : componentsOf<T>()) matches.push_back(&match);
    return matches;
}
template <class T>
T* findAny() { // returns the oldest component, or null
    for (T& match : componentsOf<T>()) return &match;
    return nullptr;
}

// Layers group objects, so that a camera can draw, or a ray can hit, only some of them. layerNumber gives a new name
// the next free number.
int layerNumber(std::string_view name);
std::string layerName(int layer);

// ---- Cloning copies a tree with its current values; references inside the tree point into the copy ----

Object& clone(const Object& source); // returns a root object with the local transform of the source
Object& clone(const Object& source, Vector3 position, Quaternion rotation = {}); // returns a root object at `position`
Object& clone(const Object& source, Object& parent); // returns a child with the local transform of the source
Object& cloneBeside(const Object& source); // adds the copy as the last child of the source's parent
Component& copyComponent(const Component& source, Object& to); // copies all registered fields
Object& cloneTemplate(const Object& source, Object* parent); // the copy is a template, too, and has the same name

} // namespace engine
