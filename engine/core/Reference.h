#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>

namespace engine {

// Something that handles can be made for: objects, components, assets.
class Tracked {
public:
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;

    uint32_t id() const { return id_; } // never used twice in a run
    bool isGone() const;                // destroyed, though the running step may still use it

protected:
    Tracked();
    virtual ~Tracked();
    void setGone(bool gone); // handles read none from here on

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
    // Perhaps destroyed, but not yet freed.
    static bool isInMemory(uint32_t slot, uint32_t id) { return slots[slot].id == id; }
};

[[noreturn]] void failOnMissingReference(const char* kind);

// What all handles hold: whose they are, not where it lies.
class AnyRef {
public:
    Tracked* target() const { return HandleTable::find(slot_, id_); } // none once it is destroyed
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

// A weak handle. It reads as none once its target is destroyed; an arrow through one that reads none raises a
// MissingReferenceError. Two are equal when they were made for the same thing, dead or alive, so they serve as keys.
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
        if (!there) failOnMissingReference(__PRETTY_FUNCTION__);
        return *there;
    }

    bool operator==(const Ref& other) const { return id() == other.id(); }
    bool operator==(const T* other) const { return other ? get() == other : !*this; }
    bool operator==(std::nullptr_t) const { return !*this; }
    auto operator<=>(const Ref& other) const { return id() <=> other.id(); }
};

// Calls f with the target if it is there: with(label, [&](Label& l) { l.setText(text); });
template <class T, class F>
void with(const Ref<T>& reference, F&& f) {
    if (T* target = reference.get()) f(*target);
}

} // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& reference) const { return reference.id(); }
};
