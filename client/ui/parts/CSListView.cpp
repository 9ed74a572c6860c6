/*
 * Shows a long list with few row objects by handing rows that leave the view to entries that enter
 * it. In each frame onFrame drops rows without an object and frees the rows out of view, then
 * RowFor finds or clones a row for each visible entry and RefreshInfo fills it. The viewIdx of a
 * row ties these steps together.
 */
#include "client/ui/parts/CSListView.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/widgets/ScrollView.h"

namespace game {

void CSListView::Clear(bool bDestroyAll) {
    for (auto& row : rows) {
        // With false the rows stay shown until onFrame hides them, since -1 lies below its lowest
        // possible first index, 0.
        row.viewIdx = -1;
        if (bDestroyAll) with(row.slot, [](Object& slot) { slot.destroy(); });
    }
    if (bDestroyAll) rows.clear();
}

void CSListView::Reposition() {
    if (!backScroll || !doc || !grid) return;
    // Rounds up: 7 entries with 3 per line give (7 + 2) / 3 = 3 lines.
    const int lines = (doc->GetObjectCount() + grid->maxPerLine - 1) / std::max(grid->maxPerLine, 1);
    backScroll->height = static_cast<int>(grid->cellHeight * static_cast<float>(lines));
}

void CSListView::RefreshInfo(int idx) {
    if (!doc) return;
    for (auto& row : rows)
        if (row.viewIdx == idx && idx < doc->GetObjectCount()) {
            row.slot->show();
            return doc->OnShowObject(idx, *row.slot);
        }
}

CSListView::SlotInfo& CSListView::RowFor(int idx) {
    auto with = [&](int viewIdx) {
        return std::find_if(rows.begin(), rows.end(), [=](auto& row) { return row.viewIdx == viewIdx; });
    };
    if (auto row = with(idx); row != rows.end()) return *row;
    auto free = with(-1);
    // A new row can move the others in memory, so keep no SlotInfo reference across calls of
    // RowFor.
    SlotInfo& row = free != rows.end() ? *free : rows.emplace_back(SlotInfo{cloneBeside(*baseObject)});
    row.viewIdx = idx;
    const Vector3 place = grid->GetViewPos(idx).value_or(Vector3());
    row.slot->transform().setLocalPosition({place.x, place.y, row.slot->transform().localPosition().z});
    return row;
}

void CSListView::onFrame() {
    if (!doc || !grid || !baseObject) return;
    Reposition();
    std::erase_if(rows, [](auto& row) { return !row.slot; });
    const auto seen = grid->GetViewIndicesRange();
    // An empty list gives last = -1, which frees all rows and skips the loop below.
    const int first = std::max(seen.first, 0), last = std::min(seen.last, doc->GetObjectCount() - 1);
    for (auto& row : rows)
        if (row.viewIdx < first || row.viewIdx > last) {
            row.viewIdx = -1;
            row.slot->hide();
        }
    baseObject->hide();
    for (int idx = first; idx <= last; idx++) {
        RowFor(idx);
        RefreshInfo(idx);
    }
}

REGISTER(CSListView, Component) { FIELDS(backScroll, baseObject, grid, scrollView); }

} // namespace game
