#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>

namespace engine {

// A base for everything that references can point to: objects, components, assets.
class Tracked {
public:
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;

    uint32_t id() const { return id_; } // never reused while the program runs
    inline bool isGone() const; // destroyed, but in memory until the end of the frame

protected:
    Tracked();
    virtual ~Tracked();
    void setGone(bool gone); // makes references to this object null, or valid again

private:
    friend struct HandleTable;
    uint32_t slot_;
    uint32_t id_;
};

struct HandleTable {
    struct Slot {
        Tracked* target;
        uint32_t id;
    };
    static Slot* slots;
    static uint32_t lastId;

    static Tracked* find(uint32_t slot, uint32_t id) {
        const Slot& entry = slots[slot];
        return entry.id == id ? entry.target : nullptr;
    }
    static uint32_t slotOf(const Tracked& target) { return target.slot_; }
    // True until the target's memory is freed. A destroyed object stays in memory until the end of the frame.
    static bool isInMemory(uint32_t slot, uint32_t id) { return slots[slot].id == id; }
};

inline bool Tracked::isGone() const { return HandleTable::slots[slot_].target == nullptr; }

// The part of a reference that does not depend on the type.
class AnyRef {
public:
    Tracked* target() const { return HandleTable::find(slot_, id_); } // null once the target is destroyed
    explicit operator bool() const { return target() != nullptr; }
    bool isInMemory() const { return id_ && HandleTable::isInMemory(slot_, id_); }
    uint32_t id() const { return id_; }
    void set(const Tracked* target) {
        slot_ = target ? HandleTable::slotOf(*target) : 0;
        id_ = target ? target->id() : 0;
    }

private:
    uint32_t slot_ = 0;
    uint32_t id_ = 0;
};

// Throws a MissingReferenceError that names the field which holds the reference. `signature` is the __PRETTY_FUNCTION__
// of a member of Ref: it contains the type of the target.
[[noreturn]] void failOnMissingReference(const AnyRef& reference, const char* signature);

// A weak reference. It is null once its target is destroyed, and using it then throws a MissingReferenceError. Two
// references are equal if they were made for the same target, even after it is destroyed, so they work as keys of a
// map.
template <class T>
class Ref : public AnyRef {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) { set(target); }
    Ref(T& target) { set(&target); }
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : AnyRef(other) {}

    T* get() const { return static_cast<T*>(target()); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* there = get();
        if (!there) failOnMissingReference(*this, __PRETTY_FUNCTION__);
        return *there;
    }

    bool operator==(const Ref& other) const { return id() == other.id(); }
    bool operator==(const T* other) const { return other ? get() == other : !*this; }
    bool operator==(std::nullptr_t) const { return !*this; }
    auto operator<=>(const Ref& other) const { return id() <=> other.id(); }
};

// Calls f with the target unless the reference is null: with(label, [&](Label& l) { l.setText(text); });
template <class T, class F>
void with(const Ref<T>& reference, F&& f) {
    if (T* target = reference.get()) f(*target);
}

} // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& reference) const { return reference.id(); }
};
