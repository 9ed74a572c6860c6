#pragma once

#include <functional>
#include <string>

#include "engine/core/Class.h"
#include "engine/core/Pool.h"

namespace engine {

class Object;
class Transform;
class Collider;
class World;
template <class T>
class Running;
namespace detail {
struct TaskState;
}

// A part of an object's behaviour. Hooks, the virtual functions below, cost time only in classes that override them.
class Component : public Tracked {
public:
    ~Component() override;

    Object& object() const { return *object_; }
    Transform& transform() const;

    bool isEnabled() const { return enabled_; } // the component's own flag; its object may be hidden
    void setEnabled(bool on);
    static void setEnabled(const Ref<Component>& other, bool on) {
        if (Component* there = other.get()) there->setEnabled(on);
    }
    bool isActive() const; // enabled, and its object is active
    bool runs() const { return live_ && started_; } // is active and has started: the hooks of group 4 are called
    void remove(); // calls onDestroyed; the memory stays until the end of the frame, so that running code can finish

    // 1. Once, when the component has been added, or has been cloned with all its fields. If the object is hidden, this
    // call waits until the object is first shown.
    virtual void onCreated() {}
    // 2. Each time the component becomes active.
    virtual void onEnabled() {}
    // 3. Once, before the hooks of group 4. Called by the main loop, usually in the frame that made the component.
    virtual void onStarted() {}
    // 4. While the component is active, in this order within a frame.
    virtual void onPhysicsStep() {}
    virtual void onContactEnter(Collider& other) {}
    virtual void onContactStay(Collider& other) {}
    virtual void onContactLeave(Collider& other) {}
    virtual void onFrame() {}
    virtual void onAnimate() {} // for the engine's animation components: after tasks, before onLateFrame
    virtual void onRootMotion(Vector3 moved) {} // the animation's movement; by default, Animator moves the object
    virtual void onLateFrame() {}
    // 5. Each time the component stops being active, always before onDestroyed.
    virtual void onDisabled() {}
    // 6. Once, when the component is destroyed. Not called if the object has never been shown.
    virtual void onDestroyed() {}
    // Notices about the program, for active components only.
    virtual void onSceneLoaded(const std::string& scene) {}
    virtual void onPaused(bool paused) {}
    virtual void onFocused(bool focused) {}

    // Runs the task at once up to its first wait. The task ends when this component's object is hidden or destroyed.
    template <class T>
    Running<T> start(Task<T> task);
    void stopTasks();

    // Calls an operation by name after some seconds of game time, even if the object is hidden by then.
    void callLater(Name operation, float seconds);
    void cancelCalls(Name operation);
    void cancelCalls();
    bool isCallPending(Name operation) const;
    bool isCallPending() const;

    // Calls the first operation of that name that accepts the argument, and returns whether there was one. Sets `known`
    // to true if the class has any operation of that name.
    bool call(Name operation, const Argument& argument, bool& known);

    // Returns a callback that does nothing once this component is destroyed.
    template <class F>
    auto tied(F f) {
        return [self = Ref<Component>(this), f = std::move(f)](auto&&... arguments) mutable {
            if (self) f(std::forward<decltype(arguments)>(arguments)...);
        };
    }

    static void* operator new(size_t size) { return takeFromPool(size); }
    static void operator delete(void* memory, size_t size) { returnToPool(memory, size); }

    const ComponentKind& kind() const { return *kind_; }
    const char* className() const; // the registered name, or "component"

protected:
    Component() = default;

private:
    friend class Object;
    friend class World;
    friend struct Cloner;
    friend struct detail::TaskState;
    friend struct Tasks;

    void refresh(); // calls onEnabled or onDisabled if the component has become active or inactive

    Object* object_ = nullptr;
    const ComponentKind* kind_ = nullptr;
    bool enabled_ = true;
    bool created_ = false; // onCreated has been called
    bool live_ = false; // true from onEnabled to onDisabled
    bool started_ = false;
    bool waiting_ = false; // in the list of components that wait for onStarted
    bool dying_ = false;
    bool destroyed_ = false; // onDestroyed has been called
    Component* copy_ = nullptr; // the copy, while this component is being cloned
    detail::TaskState* running_ = nullptr;
    detail::TaskState* operations_ = nullptr; // list of tasks on other components that run this component's code
};

// A component whose tasks always run on itself, even if another component starts or awaits them. So a server request
// goes on when the screen that has started it is hidden; only the screen's own task ends.
class Service : public Component {};

namespace detail {

template <class T>
constexpr uint32_t hooksOf() {
    uint32_t bits = 0;
#define ENGINE_HOOK_(which, method, ...)                                                   \
    if constexpr (!std::is_same_v<decltype(&T::method), void (Component::*)(__VA_ARGS__)>) \
        bits |= 1u << static_cast<int>(Hook::which);
    ENGINE_HOOK_(Created, onCreated)
    ENGINE_HOOK_(Enabled, onEnabled)
    ENGINE_HOOK_(Started, onStarted)
    ENGINE_HOOK_(PhysicsStep, onPhysicsStep)
    ENGINE_HOOK_(Frame, onFrame)
    ENGINE_HOOK_(Animate, onAnimate)
    ENGINE_HOOK_(LateFrame, onLateFrame)
    ENGINE_HOOK_(RootMotion, onRootMotion, Vector3)
    ENGINE_HOOK_(Contact, onContactEnter, Collider&)
    ENGINE_HOOK_(Contact, onContactStay, Collider&)
    ENGINE_HOOK_(Contact, onContactLeave, Collider&)
    ENGINE_HOOK_(Disabled, onDisabled)
    ENGINE_HOOK_(Destroyed, onDestroyed)
    ENGINE_HOOK_(SceneLoaded, onSceneLoaded, const std::string&)
    ENGINE_HOOK_(Paused, onPaused, bool)
    ENGINE_HOOK_(Focused, onFocused, bool)
#undef ENGINE_HOOK_
    return bits;
}

} // namespace detail

template <class T>
const ComponentKind& kindOf() {
    static const ComponentKind kind{nextKindIndex(), detail::hooksOf<T>(), sizeof(T), registered<T>};
    return kind;
}

} // namespace engine
