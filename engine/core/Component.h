#pragma once

#include <functional>
#include <string>

#include "engine/core/Class.h"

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

// Behaviour on an object. Override only the hooks you need: a class pays for no others.
class Component : public Tracked {
public:
    ~Component() override;

    Object& object() const { return *object_; }
    Transform& transform() const;

    bool isEnabled() const { return enabled_; } // its own flag
    void setEnabled(bool on);
    bool isActive() const; // enabled, on an active object
    bool runs() const { return live_ && started_; } // gets the hooks of a frame
    void remove();         // at once, without its object; may be called by the component itself

    // 1. once, inside the call that clones or adds it, when all template values are in place
    virtual void onCreated() {}
    // 2. each time it becomes active
    virtual void onEnabled() {}
    // 3. once, before any hook below, never inside the call that made it
    virtual void onStarted() {}
    // 4. while active, in this order within a frame
    virtual void onPhysicsStep() {}
    virtual void onContactEnter(Collider& other) {}
    virtual void onContactStay(Collider& other) {}
    virtual void onContactLeave(Collider& other) {}
    virtual void onFrame() {}
    virtual void onAnimate() {} // for components of the engine that animate: after tasks, before late hooks
    virtual void onRootMotion(Vector3 moved) {} // has this hook: the engine moves nothing itself
    virtual void onLateFrame() {}
    // 5. each time it stops being active, always before 6
    virtual void onDisabled() {}
    // 6. once, only where onCreated ran
    virtual void onDestroyed() {}
    // Notices
    virtual void onSceneLoaded(const std::string& scene) {}
    virtual void onPaused(bool paused) {}
    virtual void onFocused(bool focused) {}

    // Runs the task at once up to its first wait. It ends when this component's object is hidden or destroyed.
    template <class T>
    Running<T> start(Task<T> task);
    void stopTasks();

    // Calls an operation by name after some seconds of game time, also while the object is hidden.
    void callLater(Name operation, float seconds);
    void cancelCalls(Name operation);
    void cancelCalls();
    bool isCallPending(Name operation) const;
    bool isCallPending() const; // any

    // Calls the first operation of that name which takes the argument. Answers whether there was one.
    bool call(Name operation, const Argument& argument, bool& known);

    // A callback that does nothing once this component is gone.
    template <class F>
    auto tied(F f) {
        return [self = Ref<Component>(this), f = std::move(f)](auto&&... arguments) mutable {
            if (self) f(std::forward<decltype(arguments)>(arguments)...);
        };
    }

    const ComponentKind& kind() const { return *kind_; }
    const char* className() const; // as registered, else "component"

protected:
    Component() = default;

private:
    friend class Object;
    friend class World;
    friend struct Cloner;
    friend struct detail::TaskState;
    friend struct Tasks;

    void refresh(); // runs enabled and disabled hooks as the flags ask

    Object* object_ = nullptr;
    const ComponentKind* kind_ = nullptr;
    bool enabled_ = true;
    bool created_ = false;   // its created hook has run
    bool live_ = false;      // its enabled hook has run
    bool started_ = false;
    bool waiting_ = false;   // for its started hook
    bool dying_ = false;
    bool destroyed_ = false; // its destroyed hook has run
    Component* copy_ = nullptr; // while it is being cloned
    detail::TaskState* running_ = nullptr;    // tasks that run on this component
    detail::TaskState* operations_ = nullptr; // tasks whose operation is its own but that run elsewhere
};

// A component whose operations, when they are tasks, run on itself whoever starts or awaits them: server requests,
// loading. A screen that is hidden meanwhile loses only its own waiting.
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
