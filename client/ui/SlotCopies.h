#pragma once

#include <type_traits>
#include <vector>

#include "client/Game.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"

// Functions for short lists that are filled with copies of a hidden slot. For long lists, see RowList.
namespace game {

// Destroys all slots, which may be objects or components, and empties the list.
template <class T>
void clearSlots(std::vector<Ref<T>>& slots) {
    for (auto& slot : slots) {
        if (!slot) continue;
        Object* object = nullptr;
        if constexpr (std::is_same_v<T, Object>) object = slot.get();
        else object = &slot->object();
        object->hide();
        object->destroy();
    }
    slots.clear();
}

// Adds a copy of `base` for each entry, and appends the copies to `slots`.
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

// Fills a grid with a copy of `base` for each entry, named "00_Info", "01_Info" and so on. All other children of the
// grid are destroyed.
template <class Slot, class Entries, class F>
void fillGrid(const Ref<Grid>& grid, const Ref<Slot>& base, const Entries& entries, F fill) {
    if (!grid || !base) return;
    Object& source = base->object();
    for (Object& old : grid->object().children())
        if (&old != &source) {
            old.hide();
            old.destroy();
        }
    for (int i = 0; auto& entry : entries) {
        Object& row = grid->addChild(source);
        row.setName(format("{0:D2}_Info", i++));
        fill(*row.component<Slot>(), entry);
    }
    source.hide();
    grid->RepositionLater();
}
template <class Slot, class Entries>
void fillGrid(const Ref<Grid>& grid, const Ref<Slot>& base, const Entries& entries) {
    fillGrid(grid, base, entries, [](Slot& slot, auto& entry) { slot.Initialize(entry); });
}

} // namespace game
