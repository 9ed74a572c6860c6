/*
 * Fills a list by cloning a template object once for each entry, and empties it again by
 * destroying the clones.
 */
#pragma once

#include <vector>

#include "client/presentation/UtilScene.h"
#include "engine/core/Object.h"

namespace game {

// Lists that are filled with copies of a hidden slot.

inline void clearSlots(std::vector<Ref<Object>>& slots) {
    for (auto& slot : slots)
        if (slot) slot->destroy();
    slots.clear();
}

// New slots are appended to those already there, so a list that is to be refilled has to go
// through clearSlots() first. The base ends up hidden even without entries.
template <class Slot, class Entries, class F>
void fillSlots(std::vector<Ref<Object>>& slots, const Ref<Slot>& base, const Entries& entries, F fill) {
    if (!base) return;
    for (auto& entry : entries) {
        Object& slot = *UtilFunctions::MakeClone(&base->object());
        slot.show();
        fill(*slot.component<Slot>(), entry);
        slots.emplace_back(slot);
    }
    base->object().hide();
}

} // namespace game
