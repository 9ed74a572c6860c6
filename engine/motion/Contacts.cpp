/*
 * Keeps the list of enabled colliders and turns their overlaps into enter, stay and leave calls.
 * In each step, step() gets the sorted pairs from findPairs(), merges them with those of the step
 * before in `touching`, and has tell() call the hooks for both sides. Hooks can disable or destroy
 * colliders in the meantime, so the pairs hold references that are tested again before each call.
 */
#include "engine/motion/Contacts.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"

namespace engine {
namespace {

struct Pair {
    Ref<Collider> a, b; // `a` is the older collider, so that two colliders make only one pair
    // Both the sort in findPairs() and the merge in step() rely on this order.
    auto operator<=>(const Pair&) const = default;
};

// Shape and bounds are computed once per step here, since a collider can be compared with many
// others.
struct Placed {
    Collider* collider;
    Collider::Shape shape;
    Box bounds;
    const Object* owner;
};

std::vector<Collider*> colliders;
std::vector<Pair> touching; // the contacts of the last step, sorted
std::vector<Placed> placed; // used by findPairs only; kept to reuse its memory

// The cheap tests come first, and the exact shapes are compared last. Colliders with the same
// owner never make a pair.
bool touch(const Placed& a, const Placed& b) {
    return (a.collider->trigger || b.collider->trigger) && a.owner != b.owner && a.bounds.meets(b.bounds) &&
           a.shape.touches(b.shape);
}

// Returns all pairs that touch. This is "sweep and prune" along the x axis.
std::vector<Pair> findPairs() {
    std::vector<Pair> pairs;
    auto isTrigger = [](Collider* collider) { return collider->trigger && collider->runs(); };
    // Each pair needs a trigger, so without a running one there is nothing to compare.
    if (std::none_of(colliders.begin(), colliders.end(), isTrigger)) return pairs;
    placed.clear();
    for (Collider* collider : colliders) {
        if (!collider->runs()) continue; // a new collider: its object still waits for onStarted
        Collider::Shape shape = collider->shape();
        placed.push_back({collider, shape, shape.bounds(), &collider->ownerObject()});
    }
    std::sort(placed.begin(), placed.end(), [](auto& a, auto& b) { return a.bounds.low.x < b.bounds.low.x; });
    // Thanks to the sort, the inner loop can stop at the first box that begins beyond the end of
    // box i. For the x spans 0-2, 1-3 and 4-5, just the first two are compared.
    for (size_t i = 0; i < placed.size(); i++)
        for (size_t j = i + 1; j < placed.size() && placed[j].bounds.low.x <= placed[i].bounds.high.x; j++)
            if (touch(placed[i], placed[j])) {
                Collider *a = placed[i].collider, *b = placed[j].collider;
                if (a->id() > b->id()) std::swap(a, b);
                pairs.push_back({a, b});
            }
    std::sort(pairs.begin(), pairs.end());
    return pairs;
}

void tell(Collider& who, Collider& other, void (Component::*hook)(Collider&)) {
    for (Component& component : who.ownerObject().components()) {
        if (!component.kind().has(Hook::Contact) || !component.runs()) continue;
        // An exception ends this one call; the owner's other components still get theirs.
        try {
            (component.*hook)(other);
        } catch (...) {
            log::exception(format("A contact of {0} on \"{1}\"", component.className(), who.ownerObject().name()));
        }
        if (who.isGone() || other.isGone()) return;
    }
}

} // namespace

void Contacts::add(Collider& collider) { colliders.push_back(&collider); }
void Contacts::remove(Collider& collider) { std::erase(colliders, &collider); }
const std::vector<Collider*>& Contacts::active() { return colliders; }

void Contacts::step() {
    // Even without colliders, old contacts may still have to be ended.
    if (colliders.empty() && touching.empty()) return;
    std::vector<Pair> now = findPairs(), before = std::exchange(touching, {});
    struct Change {
        Pair pair;
        void (Component::*hook)(Collider&);
    };
    std::vector<Change> changes;
    // Merges two sorted lists: if `before` has P and Q and `now` has Q and R, P leaves, Q stays
    // and R enters.
    for (auto a = before.begin(), b = now.begin(); a != before.end() || b != now.end();) {
        if (b == now.end() || (a != before.end() && *a < *b)) changes.push_back({*a++, &Component::onContactLeave});
        else if (a == before.end() || *b < *a) changes.push_back({*b++, &Component::onContactEnter});
        else changes.push_back({*b++, &Component::onContactStay}), a++;
    }
    // A collider that a hook hides or disables gets no further onContactEnter or onContactStay in this step.
    for (Change& change : changes) {
        auto& [a, b] = change.pair;
        bool leaves = change.hook == &Component::onContactLeave;
        auto goesOn = [&, &a = a, &b = b] { return a && b && (leaves || (a->isActive() && b->isActive())); };
        if (!goesOn()) continue;
        if (!leaves) touching.push_back(change.pair);
        tell(*a, *b, change.hook);
        // Asked again because the first call may have destroyed or disabled either side.
        if (goesOn()) tell(*b, *a, change.hook);
    }
}

// Runs during static initialisation, so nothing has to call a setup function.
static const bool enlisted = [] {
    World::addTurn(World::Turn::Contacts, Contacts::step);
    World::addReset([] { touching.clear(); });
    return true;
}();

} // namespace engine
