#pragma once

#include <algorithm>
#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Log.h"
#include "engine/core/World.h"

// The internal state of World. Only sources of this folder may include this header.
namespace engine::inner {

struct DelayedCall {
    Ref<Component> component;
    Name operation;
    double due;
    uint32_t number;
    bool inSteps;
};

struct DelayedDestruction {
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
    bool paused = false, focused = true, used = false;
    bool (*closeQuestion)() = nullptr;
    double sinceClose = std::numeric_limits<double>::infinity(); // seconds since the last attempt to close the window

    bool inStep = false; // a physics step is running
    float scale = 1; // see setTimeScale
    double stepsDue = 0; // physics steps still to run, with a fraction of the next one
    int targetRate = 60; // maximum frames per second

    // For each hook, the components that have it, in the order in which they were added to the scene
    std::vector<Component*> hooked[static_cast<int>(Hook::count)];
    // Components of objects that are updated in physics steps instead of frames, see liveInSteps
    std::vector<Component*> hookedInSteps[static_cast<int>(Hook::count)];
    std::vector<Component*> toStart;

    ObjectList roots;
    ObjectList dead; // destroyed, to be freed at the end of the frame
    std::vector<Component*> removed; // removed from an object that lives on; freed at the end of the frame
    std::unordered_map<uint64_t, std::unique_ptr<ObjectList>> tagged; // by hash of the tag
    std::unordered_map<std::string, ObjectList> named;
    ObjectList unnamed; // new or renamed objects, which objectsNamed() moves to `named`

    std::vector<DelayedCall> calls;
    uint32_t lastCall = 0;
    std::vector<DelayedDestruction> destructions;
    std::vector<Listener> listeners;
    int lastListener = 0;
};

inline State& state() {
    static auto* one = new State;
    return *one;
}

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

// Returns where an entry with this id has to be inserted into a list that is sorted by id, the oldest entry first. If
// the entry is in the list already, this is the position after it.
template <class T>
auto placeAfter(const std::vector<T*>& sorted, uint32_t id) {
    return std::upper_bound(sorted.begin(), sorted.end(), id, [](uint32_t id, T* entry) { return id < entry->id(); });
}
template <class T>
void addSorted(std::vector<T*>& list, T& entry) {
    list.insert(placeAfter(list, entry.id()), &entry);
}
inline void removeSorted(ObjectList& list, Object& object) { list.erase(placeAfter(list, object.id()) - 1); }

// The lists behind componentsOf. They outlive World::reset because callers keep references to them.
struct ClassList {
    std::vector<Component*> components; // the oldest first
    bool (*isOfClass)(Component&);
};
inline std::vector<std::unique_ptr<ClassList>>& classLists() {
    static auto* lists = new std::vector<std::unique_ptr<ClassList>>;
    return *lists;
}

} // namespace engine::inner
