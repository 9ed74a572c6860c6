// How objects and components are created, added to the scene and destroyed.
#include <utility>

#include "engine/core/Steps.h"
#include "engine/core/Task.h"
#include "engine/core/WorldState.h"

namespace engine {

using namespace inner;
using detail::clocks;

// Returns the lists for componentsOf<T>() that contain this component: those of its own class and of its base classes.
static const std::vector<ClassList*>& listsFor(Component& component) {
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

void liveInSteps(Object& object) {
    State& s = state();
    if (object.isTemplate() || std::exchange(object.inSteps_, true)) return;
    for (Component& component : object.components())
        for (Hook hook : {Hook::Frame, Hook::Animate, Hook::LateFrame}) {
            if (!component.kind().has(hook)) continue;
            auto& frames = s.hooked[static_cast<int>(hook)];
            auto place = std::find(frames.rbegin(), frames.rend(), &component);
            if (place != frames.rend()) *place = nullptr; // not erased, as a loop may be visiting the list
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

// Activates these objects and their shown children. All onCreated calls come before the first onEnabled call, so
// onEnabled can rely on the other components.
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
    // Stopping a task calls the destructors of its local variables, which can use the tree. So tasks are stopped only
    // when the whole tree is marked.
    for (Component* component : busy) Tasks::stopOperations(*component);
}

void World::destroy(Object& object, bool now) {
    if (!std::exchange(object.listed_, true)) {
        state().dead.push_back(&object);
        if (object.parent_) object.parent_->leaving_++;
        else removeRoot(object);
    }
    if (!std::exchange(object.dying_, true)) {
        if (object.active_) deactivate(object);
        markDying(object);
    }
    if (now) finish(object);
}

// Calls onDestroyed on the components of the tree that have not received this call yet. Meanwhile, references to the
// destroyed objects work again, so that the hooks can use them. Objects that hooks add to the tree are destroyed, too.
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
    if (!std::exchange(destroyed_, true) && created_ && kind().has(Hook::Destroyed)) {
        setGone(false); // references to the component must still work in onDestroyed
        guarded(*this, "onDestroyed", [&] { onDestroyed(); });
        setGone(true);
        Tasks::stopOperations(*this); // onDestroyed may have started tasks
    }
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

Object::Object(std::string name) : transform_(*this), name_(std::move(name)) {}

Object::~Object() {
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
    state().destructions.push_back({this, clocks.game + std::max(seconds, 0.0f) - clockRounding, state().inStep});
}

void Object::keep() {
    if (parent_) log::warning("\"{0}\" cannot be kept because it is not a root object", name_);
    else kept_ = true;
}

} // namespace engine
