/*
 * Gives each tracked object a slot in one table and an id of its own; a reference turns null once
 * its slot holds no target or another id.
 */
#include "engine/core/Reference.h"

#include <string>
#include <vector>

#include "engine/base/Error.h"
#include "engine/base/TypeName.h"
#include "engine/core/World.h"

namespace engine {
namespace {

std::vector<HandleTable::Slot>& table() {
    // Never deleted, so objects destroyed during program exit can still clear their slots.
    static auto* all = new std::vector<HandleTable::Slot>(1, HandleTable::Slot{nullptr, 0}); // slot 0: null references
    return *all;
}
std::vector<uint32_t>& freeSlots() {
    static auto* all = new std::vector<uint32_t>;
    return *all;
}
HandleTable::Slot none{nullptr, 0};

} // namespace

// Lets a null reference, slot 0 with id 0, be looked up before the first object exists.
HandleTable::Slot* HandleTable::slots = &none;
uint32_t HandleTable::lastId = 0;

Tracked::Tracked() : id_(++HandleTable::lastId) {
    auto& all = table();
    auto& reusable = freeSlots();
    if (reusable.empty()) {
        slot_ = static_cast<uint32_t>(all.size());
        all.push_back({this, id_});
        // push_back may have moved the entries.
        HandleTable::slots = all.data();
    } else {
        slot_ = reusable.back();
        reusable.pop_back();
        // Old references to this slot hold another id, so they stay null.
        all[slot_] = {this, id_};
    }
}

Tracked::~Tracked() {
    table()[slot_] = {nullptr, 0};
    freeSlots().push_back(slot_);
}

// Keeps the id, so isInMemory() remains true until the destructor runs.
void Tracked::setGone(bool gone) { table()[slot_].target = gone ? nullptr : this; }

void failOnMissingReference(const AnyRef& reference, const char* signature) {
    const std::string type = typeIn(signature);
    std::string holder = World::holderOf(&reference);
    if (holder.empty()) throw MissingReferenceError("A reference to " + type + " is null");
    throw MissingReferenceError(holder + ", a reference to " + type + ", is null");
}

} // namespace engine
