#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Transform.h"

namespace engine {

enum class Hidden { Skip, Include };             // whether a search looks at hidden objects too
enum class Place { Keep, Local }; // what a new parent leaves alone: the place in the world, or the local numbers
enum class Receiver { Optional, Required }; // a required one that is missing is an error in the log

// A thing in the scene: a name, a tag, a layer, a place in the tree, components in order.
//
// Searches answer plain pointers, good for the running step. What you keep, keep in a Ref.
class Object final : public Tracked {
public:
    const std::string& name() const { return name_; }
    void setName(std::string name);
    Name tag() const { return tag_; }
    void setTag(Name tag);
    int layer() const { return layer_; }
    void setLayer(int layer) { layer_ = layer; }
    void setLayerBelow(int layer); // the whole subtree, itself included

    bool isShown() const { return shown_; } // its own flag
    bool isActive() const { return active_; } // its own and all ancestors'
    void show(bool on = true);
    void hide() { show(false); }

    Transform& transform() { return transform_; }
    const Transform& transform() const { return transform_; }

    // The tree. A walk over children or components meets those that were there when it
    // began, whatever its steps destroy, add or move.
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
    bool isBelow(const Object& other) const; // or the same

    // A new child, or a new object of the scene where there is no parent.
    Object& addChild(std::string name);

    // Itself first, then depth first. Looks only at flags below itself.
    Object* find(std::string_view name, Hidden hidden = Hidden::Include);
    Object* findPath(std::string_view path); // "Box/Title", from the direct children down, hidden ones too
    std::string path() const; // from the root down: "UI Root/Box/Title"

    // Components by kind, base kinds included.
    template <class T>
    T* component() const;
    template <class T>
    std::vector<T*> all() const;
    template <class T>
    T* below(Hidden hidden = Hidden::Skip) const; // the first in the subtree, itself included
    template <class T>
    std::vector<T*> allBelow(Hidden hidden = Hidden::Skip) const;
    template <class T>
    T* above() const; // on itself or the nearest ancestor

    template <class T>
    T& add();
    template <class T>
    T& need() { // the one it has, or a new one
        T* there = component<T>();
        return there ? *there : add<T>();
    }
    Component& add(const ClassInfo& kind);

    // Gone at once for everybody else; the running step finishes, destroyed hooks run at the end of the frame.
    void destroy();
    void destroyNow(); // the hooks have run when the call returns
    void destroyAfter(float seconds); // of game time
    void keep(); // a root object outlives scene loads from now on
    bool isKept() const { return kept_; }

    // Named messages: delivered at once to every component that has the operation. Answers how many took it.
    int send(Name message, Receiver receiver = Receiver::Optional) { return deliver(message, {}, receiver); }
    template <class A>
    int send(Name message, const A& argument, Receiver receiver = Receiver::Optional) {
        return carry(argument, [&](const Argument& a) { return deliver(message, a, receiver); });
    }
    // To the object and all below it.
    int broadcast(Name message, Receiver receiver = Receiver::Optional) { return deliverBelow(message, {}, receiver); }
    template <class A>
    int broadcast(Name message, const A& argument, Receiver receiver = Receiver::Optional) {
        return carry(argument, [&](const Argument& a) { return deliverBelow(message, a, receiver); });
    }
    // To the object and its ancestors.
    int sendUp(Name message, Receiver receiver = Receiver::Optional) { return deliverAbove(message, {}, receiver); }
    template <class A>
    int sendUp(Name message, const A& argument, Receiver receiver = Receiver::Optional) {
        return carry(argument, [&](const Argument& a) { return deliverAbove(message, a, receiver); });
    }
    int deliver(Name message, const Argument& argument, Receiver receiver = Receiver::Optional);
    int deliverBelow(Name message, const Argument& argument, Receiver receiver = Receiver::Optional);
    int deliverAbove(Name message, const Argument& argument, Receiver receiver = Receiver::Optional);

    bool isTemplate() const { return inert_; } // never part of a scene; no hook runs on it

    // A walk over those that were there when it began and still are; the list may change under it.
    template <class T>
    class Walk {
    public:
        class Step {
        public:
            explicit Step(const Object& of) : of(of), left(of.count(list(of))), newest(HandleTable::lastId) { skip(); }
            T& operator*() const { return *current; }
            Step& operator++() {
                const auto& all = list(of);
                if (--left <= 0) { // who moves to the end is not met again
                    current = nullptr;
                    return *this;
                }
                if (at < all.size() && all[at] == current) {
                    at++;
                } else { // somebody came, went or moved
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
        static const std::vector<T*>& list(const Object& of) {
            if constexpr (std::is_same_v<T, Object>) return of.children_;
            else return of.components_;
        }
        friend class Step;
        const Object& of;
    };

private:
    friend class World;
    friend class Component;
    friend class Transform;
    friend struct Cloner;

    explicit Object(std::string name);
    ~Object() override;

    // What is being destroyed is seen only from inside the dying tree.
    bool sees(const Object& other) const { return !other.dying_ || dying_; }
    bool sees(const Component& other) const { return !other.dying_ || dying_; }
    int count(const std::vector<Object*>& children) const {
        return static_cast<int>(children.size()) - (dying_ ? 0 : leaving_);
    }
    int count(const std::vector<Component*>& components) const { return static_cast<int>(components.size()); }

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
            const A copy = argument; // a receiver may change or free the sender's own
            return deliver(Argument::of(copy));
        }
    }
    void attach(Component& component, const ComponentKind& kind);
    int deliverHere(Name message, const Argument& argument, bool& known);
    static int deliverTo(size_t first, Name message, const Argument& argument, bool& known);
    template <class T>
    void collect(std::vector<T*>& into, Hidden hidden) const;

    std::string name_;
    Name tag_;
    int layer_ = 0;
    bool shown_ = true;
    bool active_ = false;
    bool inert_ = false;
    bool kept_ = false;
    bool dying_ = false;
    bool listed_ = false; // among what is freed at the end of the frame
    bool named_ = false; // in the index of names
    Object* parent_ = nullptr;
    std::vector<Object*> children_;
    int leaving_ = 0; // children that are being destroyed, and leave at the end of the frame
    std::vector<Component*> components_;
    Transform transform_;
    Object* copy_ = nullptr; // while it is being cloned
};

inline Object::Walk<Object> Object::children() const { return Walk<Object>(*this); }
inline Object::Walk<Component> Object::components() const { return Walk<Component>(*this); }

namespace detail {

// Whether a component is a T, base kinds included; learnt once for each pair of classes.
template <class T>
T* as(Component& component) {
    if constexpr (std::is_same_v<T, Component>) return &component;
    else {
        static std::vector<uint8_t> known; // 0 unknown, 1 no, 2 yes
        uint32_t index = component.kind().index;
        if (index >= known.size()) known.resize(index + 16);
        if (known[index] == 0) known[index] = dynamic_cast<T*>(&component) ? 2 : 1;
        return known[index] == 2 ? static_cast<T*>(&component) : nullptr;
    }
}

} // namespace detail

template <class T>
T* Object::component() const {
    for (Component& component : components())
        if (T* match = detail::as<T>(component)) return match;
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
