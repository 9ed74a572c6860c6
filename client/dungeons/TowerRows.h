#pragma once

#include "client/Game.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"

namespace game {

// Fills a grid with copies of its hidden row: "00_Info", "01_Info" and so on.
template <class Slot, class Entries, class F>
void fillTowerRows(const Ref<Grid>& grid, const Ref<Slot>& base, const Entries& entries, F fill) {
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
void fillTowerRows(const Ref<Grid>& grid, const Ref<Slot>& base, const Entries& entries) {
    fillTowerRows(grid, base, entries, [](Slot& slot, auto& entry) { slot.Initialize(entry); });
}

} // namespace game
