#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Transform.h"

namespace engine {

enum class Hidden { Skip, Include }; // whether a search includes hidden objects
enum class Place { Keep, Local }; // setParent preserves the transform in the world (Keep) or in the parent (Local)
enum class Receiver { Optional, Required }; // a missing receiver is logged as an error if it is required

// An object of the scene: a name, a tag, a layer, a transform, children and components.
//
// Searches return plain pointers, which are valid until the end of the frame. Store a Ref to keep an object longer.
class Object final : public Tracked {
public:
    const std::string& name() const { return name_; }
    void setName(std::string name);
    Name tag() const { return tag_; }
    void setTag(Name tag);
    int layer() const { return layer_; }
    void setLayer(int layer) { layer_ = layer; }
    void setLayerBelow(int layer); // also sets the layer of the whole subtree

    bool isShown() const { return shown_; } // the object's own flag; an ancestor may be hidden
    bool isActive() const { return active_; } // the object and all its ancestors are shown
    void show(bool on = true);
    void hide() { show(false); }

    Transform& transform() { return transform_; }
    const Transform& transform() const { return transform_; }

    // The tree. Code in a loop over children() or components() may add, move or destroy entries. The loop visits the
    // entries that exist when it begins, except those that are destroyed before their turn.
    Object* parent() const { return parent_; }
    void setParent(Object* parent, Place keep = Place::Keep);
    void setParent(Object& parent, Place keep = Place::Keep) { setParent(&parent, keep); }
    template <class T>
    class Walk;
    Walk<Object> children() const;
    Walk<Component> components() const;
    int childCount() const { return count(children_); }
    Object* child(int index) const;
    int siblingIndex() const;
    void setSiblingIndex(int index);
    Object& root();
    bool isBelow(const Object& other) const; // also true if `other` is this object

    Object& addChild(std::string name);

    // Searches this object, then its subtree, depth first. Hidden::Skip leaves out hidden parts of the subtree.
    Object* find(std::string_view name, Hidden hidden = Hidden::Include);
    Object* findPath(std::string_view path); // "Box/Title": finds the child Box, then its child Title, hidden or not
    std::string path() const; // from the root down: "UI Root/Box/Title"

    // Finds components of class T or of a class derived from it.
    template <class T>
    T* component() const;
    template <class T>
    T* exactComponent() const; // ignores classes that are derived from T
    template <class T>
    std::vector<T*> all() const;
    template <class T>
    T* below(Hidden hidden = Hidden::Skip) const; // searches the object itself, then its subtree
    template <class T>
    std::vector<T*> allBelow(Hidden hidden = Hidden::Skip) const;
    template <class T>
    T* above() const; // searches the object itself, then its ancestors

    template <class T>
    T& add();
    template <class T>
    T& need() {
        T* there = component<T>();
        return there ? *there : add<T>();
    }
    Component& add(const ClassInfo& kind);

    // References become null at once. At the end of the frame, onDestroyed is called and the memory is freed.
    void destroy();
    void destroyNow(); // onDestroyed is called before this returns
    void destroyAfter(float seconds); // seconds of game time
    void keep(); // for a root object: it is not destroyed when another scene begins
    bool isKept() const { return kept_; }

    // Messages. send() immediately calls the operation with this name on each component of the object that has such an
    // operation. Returns how many components have accepted the message. Hidden objects receive no messages.
    int send(Name message, Receiver receiver = Receiver::Optional) { return deliver(message, {}, receiver); }
    template <class A>
    int send(Name message, const A& argument, Receiver receiver = Receiver::Optional) {
        return carry(argument, [&](const Argument& a) { return deliver(message, a, receiver); });
    }
    // Sends a message to the object and its whole subtree.
    int broadcast(Name message, Receiver receiver = Receiver::Optional) { return deliverBelow(message, {}, receiver); }
    template <class A>
    int broadcast(Name message, const A& argument, Receiver receiver = Receiver::Optional) {
        return carry(argument, [&](const Argument& a) { return deliverBelow(message, a, receiver); });
    }
    // Sends a message to the object and its ancestors.
    int sendUp(Name message, Receiver receiver = Receiver::Optional) { return deliverAbove(message, {}, receiver); }
    template <class A>
    int sendUp(Name message, const A& argument, Receiver receiver = Receiver::Optional) {
        return carry(argument, [&](const Argument& a) { return deliverAbove(message, a, receiver); });
    }
    int deliver(Name message, const Argument& argument, Receiver receiver = Receiver::Optional);
    int deliverBelow(Name message, const Argument& argument, Receiver receiver = Receiver::Optional);
    int deliverAbove(Name message, const Argument& argument, Receiver receiver = Receiver::Optional);

    static void* operator new(size_t size) { return takeFromPool(size); }
    static void operator delete(void* memory, size_t size) { returnToPool(memory, size); }

    bool isTemplate() const { return inert_; } // not part of a scene; no hooks are called

    template <class T>
    class Walk {
    public:
        class Step {
        public:
            explicit Step(const Object& of) : of(of), left(of.count(list(of))), newest(HandleTable::lastId) { skip(); }
            T& operator*() const { return *current; }
            Step& operator++() {
                const auto& all = list(of);
                // Visits at most as many children as there were when the loop began. Otherwise, a child that is moved
                // to the end during the loop would be visited again.
                if (--left <= 0) {
                    current = nullptr;
                    return *this;
                }
                if (at < all.size() && all[at] == current) {
                    at++;
                } else { // the list has changed: finds the new index of `next`
                    size_t now = 0;
                    while (now < all.size() && all[now] != next) now++;
                    if (now < all.size() || !next) at = now;
                }
                skip();
                return *this;
            }
            bool operator!=(std::nullptr_t) const { return current; }

        private:
            void skip() {
                const auto& all = list(of);
                while (at < all.size() && !(of.sees(*all[at]) && all[at]->id() <= newest)) at++;
                current = at < all.size() ? all[at] : nullptr;
                next = at + 1 < all.size() ? all[at + 1] : nullptr;
            }
            const Object& of;
            size_t at = 0;
            int left;
            uint32_t newest;
            T* current;
            T* next;
        };
        explicit Walk(const Object& of) : of(of) {}
        Step begin() const { return Step(of); }
        std::nullptr_t end() const { return nullptr; }
        bool empty() const { return !(begin() != nullptr); }

    private:
        static const std::vector<T*>& list(const Object& of) { return of.children_; }
        friend class Step;
        const Object& of;
    };

private:
    friend class World;
    friend class Component;
    friend class Transform;
    friend struct Cloner;
    friend void liveInSteps(Object& object);
    friend bool livesInSteps(const Object& object);

    explicit Object(std::string name);
    ~Object() override;

    // Loops and searches skip what is being destroyed, unless this object is being destroyed, too.
    bool sees(const Object& other) const { return !other.dying_ || dying_; }
    bool sees(const Component& other) const { return !other.dying_ || dying_; }
    int count(const std::vector<Object*>& children) const {
        return static_cast<int>(children.size()) - (dying_ ? 0 : leaving_);
    }

    template <class A, class F>
    static int carry(const A& argument, F&& deliver) {
        if constexpr (std::is_convertible_v<const A&, std::string_view>) {
            std::string text{std::string_view(argument)};
            return deliver(Argument::of(text));
        } else if constexpr (std::is_pointer_v<A>) {
            return deliver(Argument::of(Ref<std::remove_cv_t<std::remove_pointer_t<A>>>(argument)));
        } else if constexpr (std::is_base_of_v<Tracked, A>) {
            return deliver(Argument::of(Ref<A>(const_cast<A&>(argument))));
        } else {
            const A copy = argument; // a receiver could change or destroy the original
            return deliver(Argument::of(copy));
        }
    }
    void attach(Component& component, const ComponentKind& kind);
    int deliverHere(Name message, const Argument& argument, bool& known);
    static int deliverTo(size_t first, Name message, const Argument& argument, bool& known);
    template <class T>
    void collect(std::vector<T*>& into, Hidden hidden) const;

    // Members that are read in each frame come first, so that they share few lines of the processor's cache. This
    // matters because there can be hundreds of objects, such as bones.
    bool shown_ = true;
    bool active_ = false;
    bool inert_ = false;
    bool kept_ = false;
    bool dying_ = false;
    bool listed_ = false; // in the list of objects to free at the end of the frame
    bool named_ = false; // in the index of objects by name
    bool inSteps_ = false; // updated in physics steps instead of frames, see liveInSteps
    int layer_ = 0;
    std::vector<Object*> children_;
    Object* parent_ = nullptr;
    Transform transform_;
    std::vector<Component*> components_;
    Name tag_;
    int leaving_ = 0; // number of children to free at the end of the frame
    std::string name_;
    Object* copy_ = nullptr; // the copy, while this object is being cloned
};

// During a frame, `components_` changes only by push_back, so this loop is simpler than the loop over children.
template <>
class Object::Walk<Component> {
public:
    class Step {
    public:
        explicit Step(const Object& of) : of(of), last(of.components_.size()) { skip(); }
        Component& operator*() const { return *of.components_[at]; }
        Step& operator++() {
            at++;
            skip();
            return *this;
        }
        bool operator!=(std::nullptr_t) const { return at < last; }

    private:
        void skip() {
            while (at < last && !of.sees(*of.components_[at])) at++;
        }
        const Object& of;
        size_t at = 0, last;
    };
    explicit Walk(const Object& of) : of(of) {}
    Step begin() const { return Step(of); }
    std::nullptr_t end() const { return nullptr; }
    bool empty() const { return !(begin() != nullptr); }

private:
    const Object& of;
};

inline Object::Walk<Object> Object::children() const { return Walk<Object>(*this); }
inline Object::Walk<Component> Object::components() const { return Walk<Component>(*this); }

namespace detail {

// For a class T, remembers which component classes can be cast to T. ComponentKind::index is the index in `answers`.
struct Casts {
    enum Answer : uint8_t { Unknown, No, Yes };
    Answer* answers = nullptr;
    uint32_t size = 0;
    void learn(uint32_t index, bool fits);
};
template <class T>
inline constinit Casts castsTo;

// Casts a component to T, or returns null. The result is cached for each pair of classes.
template <class T>
T* as(Component& component) {
    if constexpr (std::is_same_v<T, Component>) return &component;
    else {
        Casts& known = castsTo<T>;
        const uint32_t index = component.kind().index;
        if (index >= known.size || known.answers[index] == Casts::Unknown) [[unlikely]]
            known.learn(index, dynamic_cast<T*>(&component) != nullptr);
        return known.answers[index] == Casts::Yes ? static_cast<T*>(&component) : nullptr;
    }
}

} // namespace detail

template <class T>
T* Object::component() const {
    for (Component* component : components_) // faster than components(), which allows for changes during the loop
        if (sees(*component))
            if (T* match = detail::as<T>(*component)) return match;
    return nullptr;
}

template <class T>
T* Object::exactComponent() const {
    for (Component& component : components())
        if (&component.kind() == &kindOf<T>()) return static_cast<T*>(&component);
    return nullptr;
}

template <class T>
std::vector<T*> Object::all() const {
    std::vector<T*> matches;
    for (Component& component : components())
        if (T* match = detail::as<T>(component)) matches.push_back(match);
    return matches;
}

template <class T>
T* Object::below(Hidden hidden) const {
    if (T* match = component<T>()) return match;
    for (Object& child : children()) {
        if (hidden == Hidden::Skip && !child.isShown()) continue;
        if (T* match = child.below<T>(hidden)) return match;
    }
    return nullptr;
}

template <class T>
void Object::collect(std::vector<T*>& into, Hidden hidden) const {
    for (Component& component : components())
        if (T* match = detail::as<T>(component)) into.push_back(match);
    for (Object& child : children())
        if (hidden == Hidden::Include || child.isShown()) child.collect(into, hidden);
}

template <class T>
std::vector<T*> Object::allBelow(Hidden hidden) const {
    std::vector<T*> matches;
    collect(matches, hidden);
    return matches;
}

template <class T>
T* Object::above() const {
    for (const Object* object = this; object; object = object->parent_)
        if (T* match = object->component<T>()) return match;
    return nullptr;
}

template <class T>
T& Object::add() {
    T* component = new T();
    attach(*component, kindOf<T>());
    return *component;
}

inline Transform& Component::transform() const { return object_->transform(); }

} // namespace engine
