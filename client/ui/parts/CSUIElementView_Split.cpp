/*
 * Places entries one by one in a grid, hands them to containers by their number, and switches the
 * containers on and off as the view scrolls. AddChild moves a cursor, currentWidth and
 * currentHeight, and counts entries in cols, from which both the line breaks and the container
 * follow. RemoveItem leaves the cursor and cols alone, so a gap stays until Reposition places the
 * remaining entries again.
 */
#include "client/ui/parts/CSUIElementView_Split.h"

#include <algorithm>
#include <utility>

#include "engine/core/Object.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widget.h"

namespace game {

void CSUIElementView_Split::Clear() {
    cells.clear();
    cols = 0;
    currentWidth = currentHeight = 0;
}

void CSUIElementView_Split::AddChild(Object& child) {
    // Positions are relative to the view, so an entry that is placed again must first become a child of the view.
    for (auto& container : splits)
        if (container && child.parent() == &container->object()) child.setParent(object());
    child.transform().setLocalPosition(
        {offsetX + currentWidth, currentHeight - offsetY, child.transform().localPosition().z});
    if (!splits.empty()) {
        // With countPerPage 6 and two containers, entries 0 to 5 go to the first and all later
        // ones to the second: entry 13 gives page 2, limited to 1.
        const size_t page = cols / static_cast<size_t>(countPerPage);
        with(splits[std::min(page, splits.size() - 1)],
             [&](Widget& container) { child.setParent(container.object()); });
    }
    child.show();
    cells.push_back(child);
    // With HORIZON, column 3 and width 100 the entries stand at x = 0, 100 and 200, then the
    // fourth starts a new line at x = 0.
    const bool lineIsFull = ++cols % static_cast<size_t>(column) == 0;
    if (gridType == GRID_TYPE::VERTICAL) {
        currentHeight = lineIsFull ? 0 : currentHeight + height;
        if (lineIsFull) currentWidth += width;
    } else {
        currentWidth = lineIsFull ? 0 : currentWidth + width;
        if (lineIsFull) currentHeight -= height;
    }
}

void CSUIElementView_Split::RemoveItem(Object& item) { std::erase(cells, Ref<Object>(item)); }

void CSUIElementView_Split::Reposition() {
    // AddChild appends to `cells`, so the old list must be moved out before the loop.
    const auto before = std::exchange(cells, {});
    Clear();
    for (auto& cell : before) with(cell, [&](Object& child) { AddChild(child); });
}

void CSUIElementView_Split::onFrame() {
    if (!scrollView || cols == 0 || splits.empty()) return;
    const Rect seen = scrollView->panel().rect();
    // Last container in use: 12 entries with 6 per container give 11 / 6 = 1. Containers after it
    // are left as they are.
    const size_t last = std::min((cols - 1) / static_cast<size_t>(countPerPage), splits.size() - 1);
    for (size_t i = 0; i <= last; i++)
        with(splits[i], [&](Widget& container) {
            const auto corners = container.worldCorners();
            const Vector3 lower = scrollView->transform().toLocal(corners[0]),
                          upper = scrollView->transform().toLocal(corners[2]);
            // The last container in use stays shown wherever it is. The others must overlap the
            // visible area on both axes, and touching edges count.
            container.object().show(i == last || (lower.x <= seen.right() && upper.x >= seen.x &&
                                                  lower.y <= seen.top() && upper.y >= seen.y));
        });
}

REGISTER(CSUIElementView_Split, Component) {
    FIELDS(gridType, offsetX, offsetY, width, height, column, countPerPage, scrollView, splits);
    OPERATIONS(Reposition);
}

} // namespace game
